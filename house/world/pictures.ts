/*
 * Turns a photograph's path into an SVG drawing. `drawPicture` reads subject, size and seed from
 * the path and hands a brush to the matching function in `subjects`, which returns shapes as text.
 * Those shapes point to gradients by id, which `drawPicture` supplies around them with the wall
 * and the padding. One chance serves a whole picture, so a draw added or moved changes what
 * follows it. `drawRoom` cuts the shapes out of finished pictures and so depends on how their text
 * is laid out.
 */
import { Random } from './random';

/**
 * The house's photographs, drawn when asked for. A path says it all: "vase/800x600/10103-2.svg" is a vase,
 * its size, and the seed of everything that chance decides. Objects are drawn in a square of 1000 × 1000.
 */
export type Subject = keyof typeof subjects;

/**
 * What a subject draws with. It is made anew for each picture, so nothing carries over from one to
 * the next.
 */
interface Brush {
  chance: Random;
  hue: number;
  /**
   * Lightness and saturation are percentages; `turn` moves the picture's hue by degrees, which
   * keeps its colours related.
   */
  color(lightness: number, saturation?: number, turn?: number): string;
}

type Point = readonly [x: number, y: number];

/**
 * One decimal keeps the paths short: 12.345 becomes 12.3.
 */
const round = (value: number) => Math.round(value * 10) / 10;

/** A smooth line through the points. */
function curve(points: readonly Point[]): string {
  // Past either end the end point itself is returned, so the first and last stretches have the
  // neighbours that the formula needs.
  const at = (index: number) => points[Math.max(0, Math.min(points.length - 1, index))]!;
  return points
    .slice(1)
    .map((end, index) => {
      // `slice(1)` shifts the index: `end` is the point at index + 1, so `start` is at index and
      // the outer neighbours at index - 1 and index + 2.
      const [before, start, after] = [at(index - 1), at(index), at(index + 2)];
      // A Catmull-Rom spline as Bézier controls: each lies a sixth of the way between the
      // neighbours' positions. For (0,0), (60,0), (120,60) the first stretch is C10 0 40 -10 60 0.
      const controls = [
        start[0] + (end[0] - before[0]) / 6,
        start[1] + (end[1] - before[1]) / 6,
        end[0] - (after[0] - start[0]) / 6,
        end[1] - (after[1] - start[1]) / 6,
      ];
      // Only curve commands come out, without a move, so the caller must first bring the pen to
      // the first point.
      return `C${controls.map(round).join(' ')} ${round(end[0])} ${round(end[1])}`;
    })
    .join('');
}

const box = (x: number, y: number, w: number, h: number, fill: string, radius = 4) =>
  `<rect x="${round(x)}" y="${round(y)}" width="${round(w)}" height="${round(h)}" rx="${radius}" fill="${fill}"/>`;

/**
 * Repeats the shape on top of itself with the shading gradient for its fill and no stroke colour.
 * A shape with fill "none" would be filled by this, so outlines stay out of it.
 */
const lit = (shape: string) =>
  `${shape}${shape.replace(/fill="[^"]*"/g, 'fill="url(#round)"').replace(/stroke="[^"]*"/g, '')}`;

/**
 * `width` is half the ellipse's breadth, and the height follows from it: 210 gives 30. The centre
 * lies a little right of the object's own 500.
 */
const shadow = (width: number, y: number) =>
  `<ellipse cx="515" cy="${y}" rx="${width}" ry="${width / 7}" fill="url(#shadow)"/>`;

/** Whatever a lathe or a potter's wheel makes: radii from top to bottom, turned around the middle. */
function turned(brush: Brush, profile: readonly Point[], fill: string, bands = 0): string {
  // A profile point is a radius and a height, so [34, 150] becomes x = 534 here and 466 on the
  // left.
  const right = profile.map(([radius, y]) => [500 + radius, y] as const);
  // Reversed so that the outline goes down the right side, across the foot and back up the left.
  // `map` has made a new array, so the profile keeps its order.
  const left = profile.map(([radius, y]) => [500 - radius, y] as const).reverse();
  const outline = `M${right[0]!.join(' ')}${curve(right)}L${left[0]!.join(' ')}${curve(left)}Z`;
  const [top, bottom] = [profile[0]!, profile.at(-1)!];
  // Several drawings can end up in one document, as in `drawRoom`, where a clip path with a fixed
  // id would be shared by mistake; a drawn number makes that unlikely.
  const id = `c${brush.chance.whole(1, 1e6)}`;
  const stripes = Array.from({ length: bands }, () => {
    // Stays clear of the lip and the foot. The curve's control point lies 60 lower, so the band
    // sags by 30 in the middle and seems to go round the body.
    const y = brush.chance.between(top[1] + 60, bottom[1] - 40);
    const height = brush.chance.between(6, 46);
    const ink = brush.color(brush.chance.between(25, 80), 55, brush.chance.between(60, 200));
    return `<path d="M0 ${round(y)}Q500 ${round(y + 60)} 1000 ${round(y)}v${round(height)}Q500 ${round(y + height + 60)} 0 ${round(y + height)}Z" fill="${ink}"/>`;
  }).join('');
  // The order matters: colour, then bands cut to the outline, then shading over both, and last the
  // dark ellipse that opens the top.
  return `${shadow(Math.max(bottom[0] * 1.9, 150), bottom[1])}<clipPath id="${id}"><path d="${outline}"/></clipPath>
<path d="${outline}" fill="${fill}"/><g clip-path="url(#${id})">${stripes}</g><path d="${outline}" fill="url(#round)"/>
<ellipse cx="500" cy="${top[1]}" rx="${top[0]}" ry="${round(top[0] / 6)}" fill="${brush.color(14)}"/>`;
}

function landscape(brush: Brush, x: number, y: number, w: number, h: number): string {
  const { chance, color } = brush;
  // The hills are painted from far to near, each covering the foot of the one before.
  const layers = 3 + chance.whole(0, 3);
  let drawing = box(x, y, w, h, 'url(#sky)', 0);
  // Painted before the hills, so that a ridge can hide part of it.
  const sun = chance.between(0.06, 0.14) * w;
  drawing += `<circle cx="${round(x + chance.between(0.2, 0.8) * w)}" cy="${round(y + chance.between(0.2, 0.4) * h)}" r="${round(sun)}" fill="${color(88, 70, 40)}" opacity=".85"/>`;
  for (let layer = 0; layer < layers; layer++) {
    // With four layers the ridges lie at 0.42, 0.545, 0.67 and 0.795 of the height, so even the
    // last leaves room below it.
    const level = y + h * (0.42 + (0.5 * layer) / layers);
    // Seven points make six stretches, so the first lies on the left edge and the last on the
    // right.
    const ridge = Array.from(
      { length: 7 },
      (_, index) => [x + (w * index) / 6, level + chance.between(-0.09, 0.09) * h] as const,
    );
    // The path drops to the bottom edge and closes there. Each layer is ten points darker than the
    // one behind it: 62, 52, 42.
    drawing += `<path d="M${ridge[0]!.map(round).join(' ')}${curve(ridge)}V${y + h}H${x}Z" fill="${color(62 - layer * 10, 42, layer * 22)}"/>`;
  }
  return drawing;
}

function abstraction(brush: Brush, x: number, y: number, w: number, h: number): string {
  const { chance, color } = brush;
  let drawing = box(x, y, w, h, color(90, 25), 0);
  for (let index = 0; index < 14; index++) {
    // The turns come from a short list, so the shapes keep to the picture's hue, its near
    // neighbour and hues roughly opposite.
    const fill = color(chance.between(20, 80), 70, chance.pick([0, 30, 160, 190, 210]));
    // Shapes may begin a tenth outside the canvas and run past its far side; the clip path in
    // `framed` cuts them off.
    const [left, top] = [x + chance.between(-0.1, 0.8) * w, y + chance.between(-0.1, 0.8) * h];
    const size = chance.between(0.08, 0.42) * w;
    drawing +=
      chance.next() < 0.5
        ? box(left, top, size, size * chance.between(0.2, 1.6), fill, 0)
        : `<circle cx="${round(left)}" cy="${round(top)}" r="${round(size / 2)}" fill="${fill}" opacity=".9"/>`;
  }
  return drawing;
}

/**
 * `draw` has the signature of `landscape`, so whatever takes a brush and a rectangle can be
 * framed; it need not keep within the rectangle, since the result is clipped.
 */
function framed(brush: Brush, draw: typeof landscape, width: number, height: number, gold: boolean): string {
  // Centred across, and a little above the middle: 600 × 470 starts at 200, 235.
  const [x, y] = [500 - width / 2, 470 - height / 2];
  const id = `f${brush.chance.whole(1, 1e6)}`;
  const rim = gold ? 44 : 18;
  // The frame is a filled box wider by the rim on each side, and the picture is painted over its
  // middle, so the picture has to come last.
  return `<rect x="${x - rim + 14}" y="${y - rim + 22}" width="${width + 2 * rim}" height="${height + 2 * rim}" fill="#000" opacity=".22"/>
${box(x - rim, y - rim, width + 2 * rim, height + 2 * rim, gold ? 'url(#gold)' : brush.color(16, 20), 2)}
${gold ? box(x - 10, y - 10, width + 20, height + 20, '#5a4013', 0) : ''}
<clipPath id="${id}"><rect x="${x}" y="${y}" width="${width}" height="${height}"/></clipPath>
<g clip-path="url(#${id})">${draw(brush, x, y, width, height)}</g>`;
}

/**
 * `from` and `to` are the middles of two legs, not a range. Each narrows from 32 at the top to 14
 * at the foot.
 */
const legs = (from: number, to: number, y: number, length: number, fill: string) =>
  [from, to].map((x) => `<path d="M${x - 16} ${y}h32l-8 ${length}h-14Z" fill="${fill}"/>`).join('');

/**
 * The facets are laid out from -60 to 60 around the middle, so a size of 100 gives a stone 120
 * wide. All four share the hue and differ mainly in lightness.
 */
const gem = (x: number, y: number, size: number, brush: Brush) =>
  `<g transform="translate(${x} ${y}) scale(${size / 100})"><path d="M-60 -30L-30 -60H30L60 -30L0 60Z" fill="${brush.color(55, 80)}"/><path d="M-60 -30H60L0 60Z" fill="${brush.color(42, 85)}"/><path d="M-25 -30H25L0 60Z" fill="${brush.color(72, 80)}"/><path d="M-30 -60H30L25 -30H-25Z" fill="${brush.color(85, 70)}"/></g>`;

const dial = (x: number, y: number, radius: number, brush: Brush) => {
  const marks = Array.from({ length: 12 }, (_, hour) => {
    // Thirty degrees for each hour. Sine for x and minus cosine for y put hour 0 at the top and
    // run clockwise, as y grows downwards.
    const angle = (hour * Math.PI) / 6;
    const at = (share: number) =>
      `${round(x + Math.sin(angle) * radius * share)} ${round(y - Math.cos(angle) * radius * share)}`;
    // The remainder is zero at 0, 3, 6 and 9, and those marks reach further out.
    return `M${at(0.8)}L${at(hour % 3 ? 0.88 : 0.92)}`;
  }).join('');
  const hand = (turn: number, length: number, width: number) =>
    `<path d="M${x} ${y}l${round(Math.sin(turn) * radius * length)} ${round(-Math.cos(turn) * radius * length)}" stroke="#222" stroke-width="${width}" stroke-linecap="round"/>`;
  // The hands are fixed: -1.05 radians points to ten, and 0.9 to nearly nine minutes past.
  return `<circle cx="${x}" cy="${y}" r="${radius}" fill="url(#gold)"/><circle cx="${x}" cy="${y}" r="${radius * 0.93}" fill="${brush.chance.pick(['#f6f1e4', '#1c2740', '#fbfaf7'])}"/>
<path d="${marks}" stroke="#9a7b35" stroke-width="${radius / 26}"/>${hand(-1.05, 0.5, radius / 16)}${hand(0.9, 0.74, radius / 26)}`;
};

/**
 * The keys are the `Subject` type and the names that a path may carry, and their order is the
 * order of the things in `drawRoom`. Each function returns shapes only and relies on the gradients
 * that `drawPicture` defines.
 */
const subjects = {
  vase(brush: Brush) {
    const { chance, color } = brush;
    const [neck, belly, foot] = [chance.between(45, 100), chance.between(150, 250), chance.between(70, 120)];
    // The ranges keep the shape a vase: the belly is at least 150, while the lip reaches 130 and
    // the foot 132 at most.
    const profile: Point[] = [
      [neck + 30, 190],
      [neck, 250],
      [neck, 310],
      [belly, chance.between(430, 560)],
      [belly * 0.8, 660],
      [foot, 800],
      [foot + 12, 830],
    ];
    return turned(brush, profile, color(chance.between(35, 78), 45), chance.whole(1, 5));
  },
  bottle(brush: Brush) {
    const glass = turned(
      brush,
      [
        [34, 150],
        [34, 330],
        [48, 380],
        [112, 460],
        [116, 560],
        [116, 840],
      ],
      brush.chance.pick(['#20361f', '#3a1f12', '#101d14']),
    );
    // The label runs from 386 to 614, just inside glass that reaches 384 to 616. The shading box
    // laid over it makes the flat label seem to bend with the glass.
    return `${glass}${box(386, 560, 228, 190, '#efe6cf', 2)}${box(410, 590, 180, 10, brush.color(30, 60), 0)}${box(430, 620, 140, 5, '#8a7a58', 0)}${box(440, 640, 120, 5, '#8a7a58', 0)}<circle cx="500" cy="695" r="26" fill="${brush.color(35, 60)}"/>${box(384, 560, 232, 190, 'url(#round)', 2)}${box(464, 150, 72, 120, brush.color(28, 60), 6)}`;
  },
  silver(brush: Brush) {
    const pot = turned(
      brush,
      [
        [70, 300],
        [96, 350],
        [210, 500],
        [196, 640],
        [120, 730],
        [150, 770],
      ],
      '#c9ccd1',
      1,
    );
    // Handle and spout come before the pot, which hides where they join it; lid and knob come
    // after.
    return `<path d="M300 420C170 400 150 640 330 620" fill="none" stroke="#3b2a1d" stroke-width="30"/><path d="M690 610C790 560 750 430 850 390l20 26C810 470 840 620 700 690Z" fill="#aeb3ba"/>${pot}<path d="M430 300q70 -90 140 0Z" fill="#dfe2e6"/><circle cx="500" cy="240" r="20" fill="#3b2a1d"/>`;
  },
  lamp(brush: Brush) {
    const foot = turned(
      brush,
      [
        [16, 420],
        [20, 560],
        [60, 640],
        [26, 720],
        [120, 820],
        [130, 840],
      ],
      '#8b6b2e',
    );
    // The glow lies behind everything, and the shade comes last to cover the top of the foot,
    // which starts at 420 while the shade ends at 450.
    return `<circle cx="500" cy="360" r="330" fill="url(#glow)"/>${foot}<path d="M390 190H610L720 450H280Z" fill="${brush.color(78, 60, 20)}"/><path d="M390 190H610L720 450H280Z" fill="url(#round)" opacity=".5"/>`;
  },
  sculpture(brush: Brush) {
    const { chance } = brush;
    const stone = chance.pick(['#54604c', '#e3ddd0', '#4b3424', '#b86f4b']);
    // Six points, 100 apart from 210 to 710, with chance moving only x; the body is one thick
    // stroke along them.
    const spine = Array.from(
      { length: 6 },
      (_, index) => [500 + chance.between(-70, 70), 210 + index * 100] as const,
    );
    const body = `<path d="M${spine[0]!.join(' ')}${curve(spine)}" fill="none" stroke="${stone}" stroke-width="${round(chance.between(90, 150))}" stroke-linecap="round" stroke-linejoin="round"/>`;
    const arm = `<path d="M${round(spine[1]![0])} 330C${round(chance.between(640, 760))} 330 ${round(chance.between(640, 760))} 500 ${round(chance.between(560, 700))} ${round(chance.between(190, 560))}" fill="none" stroke="${stone}" stroke-width="52" stroke-linecap="round"/>`;
    // The head takes its x from the top of the spine, so it stays above the body however that
    // leans. The plinth is painted last and hides the stroke's lower end.
    return `${shadow(270, 850)}${body}${arm}<circle cx="${round(spine[0]![0])}" cy="170" r="62" fill="${stone}"/><circle cx="${round(spine[0]![0])}" cy="170" r="62" fill="url(#ball)"/>${lit(box(350, 730, 300, 120, '#2b2622', 3))}`;
  },
  painting: (brush: Brush) => framed(brush, landscape, brush.chance.whole(520, 680), 470, true),
  canvas: (brush: Brush) => framed(brush, abstraction, brush.chance.whole(440, 620), 600, false),
  print(brush: Brush) {
    // The landscape lies 50 inside the sheet at the top and sides, and 100 at the bottom, where
    // the signature goes.
    const sheet = (inner: Brush, x: number, y: number, w: number, h: number) =>
      `${box(x, y, w, h, '#f4efe3', 0)}${landscape(inner, x + 50, y + 50, w - 100, h - 150)}<path d="M${x + w - 190} ${y + h - 45}q30 -26 50 0t46 -6t40 4" stroke="#555" fill="none" stroke-width="3"/>`;
    return framed(brush, sheet, 520, 640, false);
  },
  armchair(brush: Brush) {
    const cloth = brush.color(38, 50);
    // Painted from back to front: the seat overlaps the back, and the arms overlap both.
    return `${shadow(330, 860)}${legs(300, 700, 760, 100, '#3b2413')}${lit(`<path d="M290 250Q500 130 710 250L690 640H310Z" fill="${cloth}"/>`)}${lit(box(270, 590, 460, 130, brush.color(46, 50), 40))}${lit(box(215, 480, 100, 290, cloth, 46))}${lit(box(685, 480, 100, 290, cloth, 46))}${box(260, 715, 480, 55, '#4a2d18', 6)}`;
  },
  commode(brush: Brush) {
    const wood = brush.chance.pick(['#7a4a26', '#5c3218', '#94663a', '#3d2414']);
    // The drawers are 100 high and 115 apart, so the last ends at 720, inside a case that ends at
    // 740.
    const drawers = [390, 505, 620]
      .map(
        (y) =>
          `${box(235, y, 530, 100, 'rgba(255,220,170,.12)', 6)}<circle cx="360" cy="${y + 50}" r="13" fill="url(#gold)"/><circle cx="640" cy="${y + 50}" r="13" fill="url(#gold)"/>`,
      )
      .join('');
    return `${shadow(400, 860)}${legs(240, 760, 730, 120, wood)}${lit(box(210, 350, 580, 390, wood, 10))}${drawers}${box(190, 322, 620, 36, '#d8d2c8', 6)}`;
  },
  table(brush: Brush) {
    const wood = brush.chance.pick(['#8a5a33', '#4b2e1b', '#c49a6c']);
    // The second pair of legs is shorter, darker and closer together, which makes it look further
    // away. The top follows, so that it covers where the legs begin.
    return `${shadow(400, 850)}${legs(230, 770, 420, 420, wood)}${legs(330, 670, 420, 360, '#2f1c10')}${lit(`<ellipse cx="500" cy="400" rx="350" ry="70" fill="${wood}"/>`)}<ellipse cx="500" cy="388" rx="350" ry="66" fill="${brush.color(40, 30, 10)}"/><ellipse cx="430" cy="378" rx="180" ry="22" fill="#fff" opacity=".12"/>`;
  },
  ring(brush: Brush) {
    return `${shadow(210, 800)}<ellipse cx="500" cy="590" rx="190" ry="205" fill="none" stroke="url(#gold)" stroke-width="38"/><path d="M440 400L420 330M560 400L580 330" stroke="#b58b3a" stroke-width="16"/>${gem(500, 320, 165, brush)}`;
  },
  necklace(brush: Brush) {
    const pearls = Array.from({ length: 31 }, (_, index) => {
      // The angle runs from 0.08 to 0.92 of a half turn. Pearl 15 of 0 to 30 falls on a right
      // angle, at 500, 660, lowest and largest with a radius of 28; the stone hangs right below
      // it.
      const angle = Math.PI * (0.08 + (0.84 * index) / 30);
      const radius = 16 + 12 * Math.sin(angle);
      return `<circle cx="${round(500 - Math.cos(angle) * 300)}" cy="${round(230 + Math.sin(angle) * 430)}" r="${round(radius)}" fill="#f3ece0"/><circle cx="${round(500 - Math.cos(angle) * 300)}" cy="${round(230 + Math.sin(angle) * 430)}" r="${round(radius)}" fill="url(#ball)"/>`;
    }).join('');
    return `<path d="M160 900Q180 160 500 130Q820 160 840 900Z" fill="${brush.color(18, 12)}"/>${pearls}${gem(500, 735, 95, brush)}`;
  },
  watch(brush: Brush) {
    const strap = brush.chance.pick(['#2c1a10', '#1a1a1c', '#6d4426', '#a9adb3']);
    // Straps and crown reach under the dial, so it has to be painted after them.
    return `${shadow(220, 880)}${lit(box(420, 110, 160, 270, strap, 20))}${lit(box(420, 620, 160, 270, strap, 20))}${box(698, 480, 28, 44, '#b08a3c', 6)}${dial(500, 500, 205, brush)}`;
  },
  clock(brush: Brush) {
    return `${shadow(300, 860)}${lit(`<path d="M330 850V360Q330 190 500 190T670 360V850Z" fill="${brush.chance.pick(['#5b3116', '#2b2622', '#7d1f1f'])}"/>`)}${box(290, 815, 420, 45, 'url(#gold)', 6)}${dial(500, 400, 140, brush)}<path d="M500 560V700" stroke="#c9a14a" stroke-width="8"/><circle cx="500" cy="715" r="34" fill="url(#gold)"/>`;
  },
  book(brush: Brush) {
    const volumes = Array.from({ length: 4 }, (_, index) => {
      // The volumes are 86 high and 92 apart, stacked upwards from 720 to 444; the inset pushes
      // each aside by chance.
      const [y, inset] = [720 - index * 92, brush.chance.between(0, 70)];
      const cover = brush.color(brush.chance.between(18, 34), 45, index * 60);
      return `${lit(box(230 + inset, y, 520, 86, cover, 8))}${box(270 + inset, y + 14, 14, 58, 'url(#gold)', 0)}${box(690 + inset, y + 14, 14, 58, 'url(#gold)', 0)}${box(400 + inset, y + 34, 190, 12, '#c9a14a', 0)}`;
    }).join('');
    return `${shadow(340, 820)}${volumes}`;
  },
  coin(brush: Brush) {
    const metal = brush.chance.pick(['url(#gold)', '#b9bcc2', '#a4673a']);
    // The head is painted twice, first dark and ten units lower, so that it seems to stand out
    // from the metal.
    return `${shadow(260, 800)}<circle cx="500" cy="500" r="290" fill="${metal}"/><circle cx="500" cy="500" r="262" fill="none" stroke="#0003" stroke-width="10" stroke-dasharray="10 12"/><path d="M430 670Q400 600 440 560Q390 520 420 440Q440 330 530 330Q620 340 610 450Q600 530 570 560Q580 620 640 670Z" fill="#0002"/><path d="M430 660Q400 590 440 550Q390 510 420 430Q440 320 530 320Q620 330 610 440Q600 520 570 550Q580 610 640 660Z" fill="${metal}"/><circle cx="500" cy="500" r="290" fill="url(#round)" opacity=".6"/>`;
  },
  handbag(brush: Brush) {
    const hide = brush.color(brush.chance.between(22, 48), 55);
    return `${shadow(340, 830)}<path d="M360 440C360 180 640 180 640 440" fill="none" stroke="${hide}" stroke-width="34"/>${lit(`<path d="M250 420H750L800 820H200Z" fill="${hide}"/>`)}<path d="M245 420H755L740 570Q500 650 260 570Z" fill="${brush.color(26, 55)}"/>${box(462, 570, 76, 56, 'url(#gold)', 8)}`;
  },
  carpet(brush: Brush) {
    const { color } = brush;
    const rows = Array.from({ length: 5 }, (_, row) =>
      Array.from({ length: 3 }, (_, column) => {
        const [x, y] = [360 + column * 140, 240 + row * 130];
        // Two diamonds, one inside the other; the outer one's hue turns by 30 degrees with each
        // row. Nothing is drawn from chance here, so only the hue tells two carpets apart.
        return `<path d="M${x} ${y - 56}l56 56l-56 56l-56 -56Z" fill="${color(60, 50, 40 + row * 30)}"/><path d="M${x} ${y - 28}l28 28l-28 28l-28 -28Z" fill="${color(24, 50)}"/>`;
      }).join(''),
    ).join('');
    return `${box(232, 102, 560, 820, 'rgba(0,0,0,.2)')}${box(220, 90, 560, 820, color(28, 55))}${box(250, 120, 500, 760, color(72, 40, 30), 0)}${box(270, 140, 460, 720, color(36, 60), 0)}${rows}`;
  },
  violin(brush: Brush) {
    const wood = brush.chance.pick(['#9c4a1a', '#b9652a', '#6d2f12']);
    const body = turned(
      brush,
      [
        [60, 400],
        [150, 470],
        [96, 600],
        [180, 740],
        [120, 870],
        [40, 890],
      ],
      wood,
    );
    return `${body}<path d="M480 110h40v340h-40Z" fill="#1d120b"/><circle cx="500" cy="105" r="34" fill="${wood}"/><path d="M430 590q-26 60 0 120M570 590q26 60 0 120" stroke="#1d120b" stroke-width="9" fill="none"/>${box(486, 700, 28, 150, '#1d120b', 8)}<path d="M490 120V700M497 120V700M504 120V700M511 120V700" stroke="#ddd" stroke-width="1.5"/>`;
  },
  toy(brush: Brush) {
    const paint = brush.color(48, 75);
    const wheel = (x: number) =>
      `<circle cx="${x}" cy="720" r="78" fill="#17171a"/><circle cx="${x}" cy="720" r="42" fill="#c9ccd1"/>`;
    return `${shadow(400, 800)}<path d="M340 520Q370 370 500 370T690 520Z" fill="#bcd3df"/>${lit(`<path d="M140 700Q130 520 300 520H700Q860 520 870 700Z" fill="${paint}"/>`)}${wheel(300)}${wheel(710)}<circle cx="845" cy="610" r="24" fill="#ffe9a8"/>${box(470, 600, 60, 8, '#fff', 2)}`;
  },
  mask(brush: Brush) {
    const wood = brush.chance.pick(['#4a2b18', '#27201b', '#7c4c2a']);
    return `${shadow(220, 860)}${lit(`<path d="M500 130C700 130 720 380 680 560C650 740 560 840 500 840S350 740 320 560C280 380 300 130 500 130Z" fill="${wood}"/>`)}<path d="M360 420q60 -50 110 0q-60 34 -110 0ZM530 420q60 -50 110 0q-60 34 -110 0Z" fill="#0b0705"/><path d="M500 400L460 600H540Z" fill="${brush.color(30, 30, 10)}"/><ellipse cx="500" cy="710" rx="64" ry="24" fill="#0b0705"/><path d="M360 330q70 -50 130 0M510 330q70 -50 130 0" stroke="${brush.color(70, 50)}" stroke-width="12" fill="none"/>`;
  },
  sword(brush: Brush) {
    // The sword is laid out upright, and the whole group is then turned around the centre.
    return `<g transform="rotate(${brush.chance.whole(28, 52)} 500 500)"><path d="M488 60L512 60L522 660H478Z" fill="#00000030" transform="translate(16 18)"/><path d="M500 20L522 90V660H478V90Z" fill="#c3c8ce"/><path d="M500 20V660H478V90Z" fill="#e6e9ec"/>${box(380, 650, 240, 28, 'url(#gold)', 14)}${lit(box(482, 678, 36, 170, '#3b1d12', 10))}<circle cx="500" cy="868" r="30" fill="url(#gold)"/></g>`;
  },
  comic(brush: Brush) {
    const { chance, color } = brush;
    // The position is enough for the clip's id, since the five panels of a page start at different
    // places. The clip is needed because the circle reaches below the panel.
    const panel = (x: number, y: number, w: number, h: number) =>
      `<g><clipPath id="p${x}${y}"><rect x="${x}" y="${y}" width="${w}" height="${h}"/></clipPath><g clip-path="url(#p${x}${y})">${box(x, y, w, h, color(66, 70, chance.between(0, 300)), 0)}<circle cx="${round(x + w * chance.between(0.3, 0.7))}" cy="${y + h * 0.75}" r="${round(h * 0.36)}" fill="${color(40, 75, chance.between(0, 300))}"/><ellipse cx="${x + w * 0.4}" cy="${y + 44}" rx="${w * 0.3}" ry="28" fill="#fff" stroke="#111" stroke-width="4"/></g><rect x="${x}" y="${y}" width="${w}" height="${h}" fill="none" stroke="#111" stroke-width="7"/></g>`;
    return `${box(232, 112, 560, 790, '#0003')}${box(220, 100, 560, 790, '#fbf6e8', 2)}${box(250, 130, 500, 70, color(50, 80), 0)}${panel(250, 220, 300, 200)}${panel(566, 220, 184, 200)}${panel(250, 436, 184, 210)}${panel(450, 436, 300, 210)}${panel(250, 662, 500, 196)}`;
  },
};

/** A photograph's weight on the wire, about that of a JPEG of its size. */
const ballast = Array.from({ length: 4000 }, (_, index) =>
  Math.imul(index + 7, 0x9e3779b1)
    .toString(36)
    .replace('-', ''),
).join(' ');

/** The drawing at a path, or undefined when the house has none there. */
export function drawPicture(path: string, size: string): string | undefined {
  // A path of another form leaves all these undefined, which the next line turns into the answer;
  // once `subject` is there, the others are too.
  const [, subject, width, height, seed] = /^(\w+)\/(\d{1,4})x(\d{1,4})\/([\w-]+)\.svg$/.exec(path) ?? [];
  // `hasOwn` rejects names that each object inherits, such as `constructor`, which the pattern
  // would let through.
  if (!subject || !Object.hasOwn(subjects, subject)) return undefined;
  const [w, h] = [Number(width), Number(height)];
  // Hashes the seed letter by letter: "1" gives 7 × 31 + 49 = 266. Subject and size stay out of
  // it, so one object looks the same at each size.
  const chance = new Random([...seed!].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 7) % 2 ** 31);
  const hue = chance.whole(0, 359);
  const brush: Brush = {
    chance,
    hue,
    // The remainder brings the hue back into the circle: 300 turned by 160 is 460, hence 100.
    color: (lightness, saturation = 30, turn = 0) =>
      `hsl(${Math.round(hue + turn) % 360} ${Math.round(saturation)}% ${Math.round(lightness)}%)`,
  };
  const warm = chance.whole(20, 50);
  const wall = chance.pick([90, 86, 78, 30]);
  // The shorter side decides, so the square fits whole: 1600 × 1067 gives 1.067 and leaves 266.5
  // free on either side.
  const scale = Math.min(w, h) / 1000;
  const drawing = subjects[subject as Subject](brush);
  // A tenth of a character for each pixel, up to a limit: 1200 × 900 gives 108,000, or 30,000 for
  // 'phare'. Only the padding depends on it, and that ends at the latest where the ballast does.
  const weight = Math.min(w * h, size === 'phare' ? 300_000 : 2_000_000) * 0.1;
  const stop = (at: number, color: string, opacity = 1) =>
    `<stop offset="${at}" stop-color="${color}" stop-opacity="${opacity}"/>`;
  // The wall's stops at 0.7 and 0.71 are so close that they show as an edge. `drawRoom` looks for
  // the first group, the comment and the `defs` in this text, so no other group may come before
  // the drawing's.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="0 0 ${w} ${h}"><defs>
<linearGradient id="wall" x2="0" y2="1">${stop(0, `hsl(${warm} 14% ${wall}%)`)}${stop(0.7, `hsl(${warm} 12% ${wall - 9}%)`)}${stop(0.71, `hsl(${warm} 12% ${wall - 13}%)`)}${stop(1, `hsl(${warm} 16% ${wall - 4}%)`)}</linearGradient>
<linearGradient id="round">${stop(0, '#000', 0.5)}${stop(0.28, '#fff', 0.26)}${stop(0.5, '#fff', 0)}${stop(1, '#000', 0.55)}</linearGradient>
<radialGradient id="ball" cx=".35" cy=".3">${stop(0, '#fff', 0.75)}${stop(0.4, '#fff', 0)}${stop(1, '#000', 0.45)}</radialGradient>
<radialGradient id="shadow">${stop(0, '#000', 0.5)}${stop(1, '#000', 0)}</radialGradient>
<radialGradient id="glow">${stop(0, '#ffe7a8', 0.8)}${stop(1, '#ffe7a8', 0)}</radialGradient>
<linearGradient id="gold" x2="1" y2="1">${stop(0, '#f4dc93')}${stop(0.45, '#b98d38')}${stop(0.6, '#e9cb78')}${stop(1, '#7d5a1c')}</linearGradient>
<linearGradient id="sky" x2="0" y2="1">${stop(0, brush.color(58, 55))}${stop(1, brush.color(86, 60, 40))}</linearGradient></defs>
<rect width="${w}" height="${h}" fill="url(#wall)"/>
<g transform="translate(${round((w - 1000 * scale) / 2)} ${round((h - 1000 * scale) / 2)}) scale(${round(scale * 1000) / 1000})">${drawing}</g>
<!--${ballast.slice(0, Math.max(0, weight - drawing.length - 1800))}--></svg>`;
}

/** Words in place of a photograph. */
export const drawNotice = (words: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="600"><rect width="800" height="600" fill="#2a2a2a"/><text x="400" y="320" fill="#fff" font-family="sans-serif" font-size="52" text-anchor="middle">${words}</text></svg>`;

/**
 * These go on the wall without a plinth; a subject not listed here stands on one.
 */
const hung: Subject[] = ['painting', 'canvas', 'print', 'carpet', 'comic', 'mask', 'sword'];

/** An exhibition room all around the visitor, several screens wide. */
export function drawRoom(room: string): string {
  const width = 5200;
  const names = Object.keys(subjects) as Subject[];
  const things = names.map((name, index) => {
    // The `!` holds as long as `room` consists of letters, digits, underscores and hyphens, the
    // characters that a seed may have.
    const drawing = drawPicture(`${name}/420x420/${room}-${index}.svg`, 'phare')!;
    // Takes the drawing's group with its scale and leaves wall, gradients and padding behind. The
    // scale of 0.42 is then halved, so a thing is 210 wide.
    const thing = drawing.slice(drawing.indexOf('<g '), drawing.indexOf('<!--'));
    // With 24 subjects the step is about 213, just more than the 210 that a thing takes: 40, 253,
    // 467.
    const x = Math.round(40 + (index * (width - 80)) / names.length);
    // A standing thing starts at 300, so a foot at 850 in its square lands near 478, by the
    // plinth's top at 475.
    const [y, plinth] = hung.includes(name) ? [120, ''] : [300, box(x + 20, 475, 170, 230, '#f3eee5', 0)];
    return `${plinth}<g transform="translate(${x} ${y}) scale(.5)">${thing}</g>`;
  });
  // The things all name the same gradients, so one set serves the room. It is cut from a picture
  // made only for that, and the skies in the room take their hue from it.
  const frame = drawPicture(`vase/1x1/${room}.svg`, 'phare')!;
  const inks = frame.slice(frame.indexOf('<defs>'), frame.indexOf('</defs>') + 7);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="900" viewBox="0 0 ${width} 900">${inks}<rect width="${width}" height="640" fill="#cfc5b4"/><rect y="640" width="${width}" height="260" fill="#8d7253"/>${things.join('')}</svg>`;
}

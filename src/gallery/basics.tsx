import { VantorelGap } from '#theme/basics/gap';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelIconsTypes } from '#theme/basics/icon-types';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelLoader } from '#theme/basics/loader';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { textStyles } from '#theme/theme';
import type { Samples } from './samples';

const sentence = 'Höchstgebot für „Stillleben mit Zitronen“: 12 400 € zuzüglich Aufgeld';

export const samples: Samples = {
  Labels: () => (
    <>
      {textStyles.map((size) => (
        <VantorelLabel key={size} size={size} text={`${size}: ${sentence}`} />
      ))}
      <VantorelLabel size="paragraph500" medium text="Mittlere Stärke" />
      <VantorelLabel size="paragraph500" italic underline text="Kursiv, unterstrichen" />
      <VantorelLabel
        size="paragraph500"
        text="Höhe &lt; 10&nbsp;cm,<br>Länge &gt; 5&nbsp;cm <b>fett</b>&#8232;neue Zeile"
      />
      <VantorelLabel size="paragraph500" overflow="ellipsis" text={`${sentence} ${sentence}`} />
      <VantorelLabel
        size="paragraph500"
        overflow="ellipsis"
        maxLines={2}
        text={`${sentence} ${sentence} ${sentence}`}
      />
      <VantorelLabel size="title100" autoSize maxLines={1} overflow="ellipsis" text={sentence} />
    </>
  ),
  Tap: () => (
    <>
      <Tap padding="8px" onTap={() => {}}>
        <VantorelLabel size="paragraph500" text="Antippen" />
      </Tap>
      <VantorelGap spacing={4} />
      <Tap padding="8px" holdsTaps aria-label="Kachel" onTap={() => {}}>
        <VantorelLabel size="paragraph500" text="Kachel mit eigenem Knopf" />
        <Tap onTap={() => {}} padding="8px" style={{ width: 'fit-content' }} aria-label="Merken">
          <VantorelIcon icon="heartEmpty" />
        </Tap>
      </Tap>
    </>
  ),
  Buttons: () => (
    <>
      {(['primary', 'outlined', 'secondary'] as const).map((type) => (
        <div key={type} style={{ display: 'grid', gridTemplateColumns: 'minmax(0, 1fr)', gap: 8 }}>
          <VantorelButton type={type} size="expanded" label="Für die Auktion registrieren" />
          <VantorelButton type={type} size="expanded" label="Gesperrt" enabled={false} />
          <VantorelButton type={type} size="expanded" label="Lädt" loading />
          <VantorelButton
            type={type}
            size="scaledDown"
            rounded
            label="Abgerundet"
            leadingIcon="bell"
            trailingIcon="arrowRight"
          />
          <VantorelButton
            type={type}
            size="scaledDown"
            label="Personenbezogene Daten und Benachrichtigungseinstellungen aktualisieren"
          />
          <VantorelButton type={type} size="scaledDown" label="" leadingIcon="share" aria-label="Teilen" />
        </div>
      ))}
    </>
  ),
  Icons: () => (
    <div style={{ display: 'grid', gridTemplateColumns: 'repeat(auto-fill, minmax(72px, 1fr))', gap: 12 }}>
      {VantorelIconsTypes.map((icon) => (
        <div key={icon} style={{ display: 'grid', justifyItems: 'center', gap: 4 }}>
          <VantorelIcon icon={icon} size={24} />
          <span style={{ fontSize: 9 }}>{icon}</span>
        </div>
      ))}
    </div>
  ),
  Logos: () => (
    <>
      <VantorelIcon icon="brisel" size={26} label="Brisel Online" />
      <VantorelIcon icon="corvalet" size={32} label="Corvalet" />
      <VantorelIcon icon="corvalet" size={32} blendMode="dstIn" />
    </>
  ),
  Loaders: () => (
    <>
      <VantorelLoader size="small" />
      <VantorelLoader size="regular" />
      <VantorelLoader size="big" />
    </>
  ),
};

/*
 * Collects the source of each icon as a string and maps it to the name that the app uses for it,
 * which often differs from the file's name: `hammer` is drawn by `gavel.svg`. `IconsCache` loads
 * this module with a dynamic import and inserts each drawing with the id `icon-` plus its key, and
 * `VantorelIcon` points at that id, so a key is part of the reference. The `Record` type makes a
 * name without a drawing a compile error. A static import of `drawings` elsewhere would pull all
 * of them into the code that loads with the importer.
 */
import apple from 'lucide-static/icons/apple.svg?raw';
import backArrow from 'lucide-static/icons/arrow-left.svg?raw';
import arrowForward from 'lucide-static/icons/arrow-right.svg?raw';
import liveLevel from 'lucide-static/icons/audio-lines.svg?raw';
import bell from 'lucide-static/icons/bell.svg?raw';
import book from 'lucide-static/icons/book-open.svg?raw';
import calculator from 'lucide-static/icons/calculator.svg?raw';
import calendarBlank from 'lucide-static/icons/calendar.svg?raw';
import calendarPlus from 'lucide-static/icons/calendar-plus.svg?raw';
import check from 'lucide-static/icons/check.svg?raw';
import arrowDown from 'lucide-static/icons/chevron-down.svg?raw';
import arrowRight from 'lucide-static/icons/chevron-right.svg?raw';
import arrowUp from 'lucide-static/icons/chevron-up.svg?raw';
import checkCircle from 'lucide-static/icons/circle-check.svg?raw';
import checkOutlined from 'lucide-static/icons/circle-check-big.svg?raw';
import playCircle from 'lucide-static/icons/circle-play.svg?raw';
import question from 'lucide-static/icons/circle-question-mark.svg?raw';
import userCircle from 'lucide-static/icons/circle-user-round.svg?raw';
import download from 'lucide-static/icons/download.svg?raw';
import eyes from 'lucide-static/icons/eye.svg?raw';
import closedEyes from 'lucide-static/icons/eye-off.svg?raw';
import filePlus from 'lucide-static/icons/file-plus.svg?raw';
import fileText from 'lucide-static/icons/file-text.svg?raw';
import flag from 'lucide-static/icons/flag.svg?raw';
import hammer from 'lucide-static/icons/gavel.svg?raw';
import heartEmpty from 'lucide-static/icons/heart.svg?raw';
import image from 'lucide-static/icons/image.svg?raw';
import information from 'lucide-static/icons/info.svg?raw';
import entity from 'lucide-static/icons/landmark.svg?raw';
import squares from 'lucide-static/icons/layout-grid.svg?raw';
import list from 'lucide-static/icons/list.svg?raw';
import circularProgess from 'lucide-static/icons/loader-circle.svg?raw';
import lock from 'lucide-static/icons/lock.svg?raw';
import logout from 'lucide-static/icons/log-out.svg?raw';
import email from 'lucide-static/icons/mail.svg?raw';
import mapPin from 'lucide-static/icons/map-pin.svg?raw';
import fullScreen from 'lucide-static/icons/maximize.svg?raw';
import box from 'lucide-static/icons/package.svg?raw';
import pause from 'lucide-static/icons/pause.svg?raw';
import pencilUpdate from 'lucide-static/icons/pencil.svg?raw';
import phone from 'lucide-static/icons/phone.svg?raw';
import plus from 'lucide-static/icons/plus.svg?raw';
import receipt from 'lucide-static/icons/receipt-text.svg?raw';
import magnifyingGlass from 'lucide-static/icons/search.svg?raw';
import gearSix from 'lucide-static/icons/settings.svg?raw';
import share from 'lucide-static/icons/share-2.svg?raw';
import shieldCheck from 'lucide-static/icons/shield-check.svg?raw';
import fadersHorizontal from 'lucide-static/icons/sliders-horizontal.svg?raw';
import deviceMobile from 'lucide-static/icons/smartphone.svg?raw';
import checkBoxEmpty from 'lucide-static/icons/square.svg?raw';
import checkBoxSuccess from 'lucide-static/icons/square-check.svg?raw';
import tag from 'lucide-static/icons/tag.svg?raw';
import timer from 'lucide-static/icons/timer.svg?raw';
import trash from 'lucide-static/icons/trash-2.svg?raw';
import warning from 'lucide-static/icons/triangle-alert.svg?raw';
import truck from 'lucide-static/icons/truck.svg?raw';
import user from 'lucide-static/icons/user.svg?raw';
import soundOn from 'lucide-static/icons/volume-2.svg?raw';
import soundOff from 'lucide-static/icons/volume-x.svg?raw';
import stocker from 'lucide-static/icons/warehouse.svg?raw';
import wifiSlash from 'lucide-static/icons/wifi-off.svg?raw';
import cross from 'lucide-static/icons/x.svg?raw';
import auctions from '../assets/icons/auctions.svg?raw';
import brisel from '../assets/icons/brisel.svg?raw';
import corvalet from '../assets/icons/corvalet.svg?raw';
import facebook from '../assets/icons/facebook.svg?raw';
import google from '../assets/icons/google.svg?raw';
import gyrosDisabled from '../assets/icons/gyros-disabled.svg?raw';
import gyrosEnabled from '../assets/icons/gyros-enabled.svg?raw';
import refineAlert from '../assets/icons/refine-alert.svg?raw';
import searchImage from '../assets/icons/search-image.svg?raw';
import swipeHorizontal from '../assets/icons/swipe-horizontal.svg?raw';
import tpk from '../assets/icons/tpk.svg?raw';
import v360 from '../assets/icons/view-360.svg?raw';
import youtube from '../assets/icons/youtube.svg?raw';
import type { VantorelIconsType } from './icon-types';

/**
 * Makes the solid variant of an outline, so `heartFull` needs no file of its own. Replacing a
 * string changes only its first occurrence, which in these drawings sits on the root `<svg>`; the
 * shapes inside inherit the fill. `currentColor` then follows the `color` that `VantorelIcon`
 * sets, just as the lines do. The text must match exactly: a drawing that spells the attribute
 * differently comes back unchanged, without an error.
 */
const filled = (drawing: string) => drawing.replace('fill="none"', 'fill="currentColor"');

/** The drawings, all on a grid of 24 with lines of 2. Loaded on demand: the first screen starts without. */
export const drawings: Record<VantorelIconsType, string> = {
  checkBoxEmpty,
  checkBoxFilled: filled(checkBoxEmpty),
  checkBoxSuccess,
  heartEmpty,
  heartFull: filled(heartEmpty),
  hammer,
  backArrow,
  google,
  facebook,
  apple,
  cross,
  user,
  magnifyingGlass,
  shieldCheck,
  check,
  checkCircle,
  liveLevel,
  mapPin,
  arrowUp,
  arrowDown,
  eyes,
  closedEyes,
  v360,
  circularProgess,
  fadersHorizontal,
  wifiSlash,
  tag,
  calendarBlank,
  share,
  swipeHorizontal,
  auctions,
  checkOutlined,
  arrowRight,
  calculator,
  lock,
  image,
  bell,
  plus,
  receipt,
  trash,
  fileText,
  pencilUpdate,
  book,
  gearSix,
  question,
  fullScreen,
  soundOn,
  soundOff,
  playCircle,
  email,
  refineAlert,
  warning,
  phone,
  information,
  truck,
  flag,
  calendarPlus,
  stocker,
  entity,
  gyrosDisabled,
  gyrosEnabled,
  squares,
  list,
  deviceMobile,
  timer,
  search: magnifyingGlass,
  box,
  tpk,
  userCircle,
  pause,
  filePlus,
  brisel,
  arrowForward,
  logout,
  corvalet,
  download,
  youtube,
  searchImage,
};

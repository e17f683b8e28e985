import check_circle from '@material-symbols/svg-400/rounded/check_circle.svg';
import chevron_left from '@material-symbols/svg-400/rounded/chevron_left.svg';
import chevron_right from '@material-symbols/svg-400/rounded/chevron_right.svg';
import close from '@material-symbols/svg-400/rounded/close.svg';
import menu from '@material-symbols/svg-400/rounded/menu.svg';
import sync from '@material-symbols/svg-400/rounded/sync.svg';

/** The app's icons. To add one, import it here under its own name, in alphabetical order. */
export const icons = { check_circle, chevron_left, chevron_right, close, menu, sync };

export type IconName = keyof typeof icons;

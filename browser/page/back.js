// The phone's Back, and its swipe from the edge, do what Escape does. In the browser's history the page lies on top of
// an entry of its own: whoever goes back to that is sent forward again.
import {answer, tell} from './game.js';
import {isApple} from './device.js';
import {atTouch} from './touch.js';
import {mention} from './words.js';

const Inside = 'game';
const SecondsToLeave = 3;
let hasAsked = false;  // the game doesn't know yet whether there is anything to go back to
let mayLeave = false;
let last = 0;

// One press can both leave the full screen and go back in the history.
export const goBack = () => {
  if (performance.now() - last < 400) return;
  last = performance.now();
  hasAsked = true;
  tell('PressKey', 'Escape', true);
  tell('PressKey', 'Escape', false);
};

// Browsers skip entries that were made without a touch.
atTouch(() => {
  if (history.state !== Inside) history.pushState(Inside, '');
  return true;
});

addEventListener('popstate', () => {
  if (history.state === Inside || mayLeave) return;
  history.forward();
  goBack();
});

// As apps do: once more, and it is left.
answer('leave', () => {
  if (!hasAsked || isApple || history.state !== Inside) return;
  hasAsked = false;
  mayLeave = true;
  history.back();
  mention('Go back once more to leave', SecondsToLeave);
  setTimeout(() => {
    mayLeave = false;
    history.forward();
  }, SecondsToLeave * 1000);
});

// The phone's Back, and its swipe from the edge, do what Escape does. In the browser's history the page lies on top of
// entries of its own: whoever goes back to them is sent forward again, and who presses twice at once is still here.
import {answer, tell} from './game.js';
import {isApple} from './device.js';
import {atTouch} from './touch.js';
import {mention} from './words.js';

const EntriesBelow = 2;
const SecondsToLeave = 3;
let top = Number(history.state) || 0, at = top;  // a page that is loaded anew lies where it lay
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

// Browsers skip entries that were left without a touch, so each touch makes only one.
atTouch(() => {
  if (at === top && top < EntriesBelow) history.pushState(at = ++top, '');
  return top === EntriesBelow;
});

// Before the first touch newer browsers tell of Back once in this way.
const firstBack = self.CloseWatcher && new CloseWatcher();
if (firstBack) {
  firstBack.onclose = goBack;
  atTouch(() => {
    firstBack.destroy();
    return true;
  });
}

addEventListener('popstate', () => {
  const before = at;
  at = Number(history.state) || 0;
  if (at === top || mayLeave) return;
  history.go(top - at);
  if (at < before) goBack();
});

// As apps do: once more, and it is left.
answer('leave', () => {
  if (!hasAsked || isApple || !top || at !== top) return;
  hasAsked = false;
  mayLeave = true;
  history.go(-top);
  mention('Go back once more to leave', SecondsToLeave);
  setTimeout(() => {
    mayLeave = false;
    history.go(top - at);
  }, SecondsToLeave * 1000);
});

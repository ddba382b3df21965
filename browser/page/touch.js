// Much is allowed to a page only within a touch, a click or a key: full screen, a keyboard, a question.
import {isApple} from './device.js';

const acts = new Set();

/// Calls `act` each time, until it returns true.
export const atTouch = act => acts.add(act);

export const isFinger = event => event.type === 'touchend' || event.pointerType === 'touch';

const run = event => {
  for (const act of acts) if (act(event)) acts.delete(act);
};
// At a finger's end iPhones know the second of two events for it as a touch, and others the first.
for (const type of [isApple ? 'touchend' : 'pointerup', 'mousedown', 'keydown']) addEventListener(type, run);

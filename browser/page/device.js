// Which kind of device this is, for the game's choice of quality. Browsers tell little of that.

// An iPad says that it is a Mac, which has no touch.
export const isApple = navigator.maxTouchPoints > 1 && /^(iP|Mac)/.test(navigator.platform);
const hasTouch = navigator.maxTouchPoints > 0;
const isHandheld = hasTouch && matchMedia('(pointer: coarse)').matches;

// Apple tells no memory, but its screens differ. Those that are at least so long came with 6 GB or more, but for two.
const appleGigabytes = () => {
  const length = Math.max(screen.width, screen.height);
  return length >= 1194 ? 8 : length >= 852 && length !== 896 && length < 1000 ? 6 : 4;
};

// Others round to a power of two, and tell 8 of all that have more. Phones with these chips mostly do.
const FastChips = /Adreno \(TM\) [78][3-9]\d|Mali-G7[1-9]\d|Immortalis|Xclipse/;
const otherGigabytes = () => {
  const told = navigator.deviceMemory || 4;
  return told >= 8 && FastChips.test(document.documentElement.dataset.chip) ? 12 : told;
};

export const device = {
  hasTouch,
  platform: isApple ? 'Apple' : isHandheld ? 'Android' : 'Linux',
  megabytes: (isApple ? appleGigabytes() : otherGigabytes()) * 1024,
};

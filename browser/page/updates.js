// New builds of the game. They are fetched beside the running one and played from the next start on, which comes by
// itself when the player has left the page and no drive would be lost.
import {answer, tell} from './game.js';
import {say} from './words.js';

const HoursBetweenLooks = 1;
let lastLook = 0, isNewBuildHere = false;

const look = async () => {
  if (Date.now() - lastLook < HoursBetweenLooks * 3600e3) return;
  lastLook = Date.now();
  (await navigator.serviceWorker.ready).active.postMessage('look');
};

const offer = () => { if (document.hidden && isNewBuildHere) tell('OfferRestart'); };

// Where there is no service worker, as with a certificate that the browser doesn't know, the page comes anew each time.
const begin = async () => {
  await navigator.serviceWorker.register(new URL('../sw.js', import.meta.url));
  navigator.serviceWorker.onmessage = () => {
    isNewBuildHere = true;
    offer();
  };
  await look();
};

const beginIfPossible = () => { if (navigator.serviceWorker) begin().catch(error => console.log(String(error))); };

// The first build is kept when it has started. A kept one may be too broken for that, and is to be replaced all the same.
if (navigator.serviceWorker?.controller) beginIfPossible();
answer('started', beginIfPossible);

// The next start then asks the server which build there is.
const startNewest = async () => {
  if (self.caches) await caches.delete('current');
  location.reload();
};
answer('outdated', () => say('outdated', {
  title: 'There is a new version', text: 'The one that you play is no longer on the server.',
  buttons: {'Start the new one': startNewest},
}));
answer('mayRestart', () => { if (document.hidden) location.reload(); });
document.addEventListener('visibilitychange', () => {
  if (!document.hidden && lastLook) look();
  offer();
});

// What the page tells of the network: how much has come before the start, and that somebody waits for more.
import {answer, tell} from './game.js';
import {mention, say} from './words.js';

const sign = document.querySelector('small');

const inMegabytes = bytes => (bytes / 1e6).toFixed(1);

answer('fetched', ([bytes, all]) => {
  say('game', bytes === all ? {text: 'Starting …'} :
    {text: `${inMegabytes(bytes)} of ${inMegabytes(all)} MB`, share: bytes / all});
});

// Who waits for a drive that can't begin may leave it: the game starts without a network, and then in the menu.
const Patience = 8000;  // milliseconds
let isOffline = false, doesPlayerWait = false, offer = 0;
const offerMenu = () => {
  clearTimeout(offer);
  if (!isOffline || !doesPlayerWait) return say('offline');
  offer = setTimeout(say, Patience, 'offline', {
    title: 'The road ahead isn’t here yet', text: 'It comes by itself when the connection is back.',
    ...navigator.serviceWorker?.controller && {buttons: {'Back to the menu': () => location.reload()}},
  });
};
answer('playerWaits', waits => {
  doesPlayerWait = waits;
  offerMenu();
});
answer('offline', isNow => {
  isOffline = isNow;
  sign.hidden = !isOffline;
  if (isOffline) mention('No connection. What is missing comes by itself when it is back.', 5);
  offerMenu();
});
navigator.connection?.addEventListener('change', () => tell('ChangeNetwork'));
answer('mobileData', megabytes => {
  const reply = allowed => () => {
    say('mobile data');
    tell('AnswerMobileData', allowed);
  };
  say('mobile data', {
    title: `Fetch ${megabytes} MB over mobile data?`,
    text: 'They come once, while you play, and stay on the phone. Otherwise the map comes bit by bit, as you get there.',
    buttons: {'Fetch them': reply(true), 'Not now': reply(false)},
  });
});

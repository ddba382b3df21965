// What the page tells of the network: how much has come before the start, and that somebody waits for more.
import {answer, tell} from './game.js';
import {mention, say} from './words.js';

const sign = document.querySelector('small');

const inMegabytes = bytes => (bytes / 1e6).toFixed(1);

answer('fetched', ([bytes, all]) => {
  say('game', bytes === all ? {text: 'Starting …'} :
    {text: `${inMegabytes(bytes)} of ${inMegabytes(all)} MB`, share: bytes / all});
});

// Why nothing comes (packs.js).
const Troubles = {
  connection: {sign: 'No connection', text: 'No connection. What is missing comes by itself when it is back.'},
  server: {sign: 'Server trouble', text: 'The server has trouble. What is missing comes by itself when that is over.'},
};
let trouble;

// Whoever waits sees nothing else. From the first picture on he may leave: the game starts again without a network, and
// then in the menu.
const Patience = 8000;  // milliseconds
let hasStarted = false, doesPlayerWait = true, card = 0;
const explain = () => {
  clearTimeout(card);
  if (!trouble || !doesPlayerWait) return say('trouble');
  card = setTimeout(say, Patience, 'trouble', {
    title: 'Not all is here yet', text: trouble.text,
    ...hasStarted && navigator.serviceWorker?.controller && {buttons: {'Back to the menu': () => location.reload()}},
  });
};
answer('started', () => {
  hasStarted = true;
  doesPlayerWait = false;
  explain();
});
answer('playerWaits', waits => {
  doesPlayerWait = waits;
  explain();
});
answer('trouble', kind => {
  const before = trouble;
  trouble = Troubles[kind === 'missing' ? 'server' : kind];
  if (trouble === before) return;
  sign.hidden = !trouble;
  if (trouble) {
    sign.textContent = trouble.sign;
    mention(trouble.text, 5);
  }
  explain();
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

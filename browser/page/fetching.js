// What the page tells of the network: how much has come before the start, and that somebody waits for more.
import {answer, tell} from './game.js';
import {mention, say} from './words.js';

const sign = document.querySelector('small');

const inMegabytes = bytes => (bytes / 1e6).toFixed(1);

answer('fetched', ([bytes, all]) => {
  say('game', bytes === all ? {text: 'Starting …'} :
    {text: `${inMegabytes(bytes)} of ${inMegabytes(all)} MB`, share: bytes / all});
});
answer('offline', isOffline => {
  sign.hidden = !isOffline;
  if (isOffline) mention('No connection. What is missing comes by itself when it is back.', 5);
});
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

// What the page tells of the network: how much has come before the start, and that somebody waits for more.
import {answer} from './game.js';

const text = document.querySelector('p');
const inMegabytes = bytes => (bytes / 1e6).toFixed(1);

answer('fetched', ([bytes, all]) => { text.textContent = `${inMegabytes(bytes)} of ${inMegabytes(all)} MB`; });
answer('offline', isOffline => {
  text.textContent = isOffline ? 'No connection. The game goes on by itself when it is back.' : '';
});

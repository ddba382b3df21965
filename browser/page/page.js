// The page: hands its canvas to the thread that the game runs on. The modules beside it pass on fingers, keys and
// whatever else only a page is told, and do what only a page may.
import {device} from './device.js';
import {answer, start} from './game.js';
import {size} from './screen.js';
import './fetching.js';
import './words.js';
import './fingers.js';
import './keeping.js';
import './keyboard.js';
import './fullscreen.js';
import './back.js';
import './links.js';
import './speakers.js';
import './tilt.js';
import './updates.js';

answer('title', text => { document.title = text; });

const canvas = document.querySelector('canvas').transferControlToOffscreen();
start({canvas, size: size(), device}, [canvas]);

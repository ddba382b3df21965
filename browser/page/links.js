// Pages that the game opens.
import {answer} from './game.js';

answer('browse', address => open(address, '_blank', 'noopener'));

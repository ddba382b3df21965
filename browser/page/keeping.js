// Sees to it that what the player saves lasts, and tells him where it doesn't before he founds his company.
import {isApple} from './device.js';
import {answer} from './game.js';
import {say} from './words.js';

const goOn = () => say('keeping');

answer('openElsewhere', isElsewhere => say('elsewhere', isElsewhere && {
  title: 'Rigway is open elsewhere',
  text: 'Close it in the other tab or window, and it goes on here.',
}));

answer('saves', ({areKept, areNew}) => {
  if (!areKept) {
    return say('keeping', {
      title: 'Nothing can be saved here',
      text: 'This browser gives the game no place to keep your company, as in a private window. Open Rigway in a usual ' +
        'one, or your company is gone when you close this page.',
      buttons: {'Play without saving': goOn},
    });
  }
  navigator.storage.persist();
  if (!areNew || !isApple || navigator.standalone) return;
  say('keeping', {
    title: 'Put Rigway on your home screen',
    text: 'Safari deletes what you save here when you haven’t played for seven days. On the home screen it stays. Tap ' +
      'Share, then “Add to Home Screen”, and start Rigway from there. The game begins anew there, so do it before you ' +
      'found your company.',
    buttons: {'Play here': goOn},
  });
});

answer('ended', ({isForgotten}) => say('ended', {
  title: isForgotten ? 'Your account is deleted' : 'See you on the road',
  text: isForgotten ? 'Nothing of it is left in this browser. You can close this page now.' :
    'You can close this page now.',
  buttons: {[isForgotten ? 'Begin anew' : 'Play again']: () => location.reload()},
}));

// Whoever leaves the page for another one, by a link or an address, and comes back, stands where he left. The autosave
// alone is up to a minute old.
const assert = require('node:assert');
const test = require('node:test');
const {Game} = require('./game.js');

const GoOn = ['tap missionsBtn', 'tap QuickMissionBtn', 'tap startButton',
              'tap continueMissionPopUpPanel/continueButton', 'see GamePlayPanel'];

const placeOf = async game => {
  const [, x, z] = /^truck +(\S+) \S+ (\S+),/m.exec(await game.play('state'));
  return [Number(x), Number(z)];
};

for (const engine of ['chromium', 'firefox']) {
  test(`who leaves the game in ${engine}, and comes back, stands where he left`, {timeout: 540e3}, async t => {
    const game = await Game.start(t, {engine, profile: 'career'}), {page} = game;
    await game.play('tap dialogPanel/okButton', ...GoOn, 'board');
    await game.play('visit rest');
    const left = await placeOf(game);
    await page.run(`void (location.href = '/manifest.json')`);
    await page.until(`location.pathname === '/manifest.json'`);
    await page.go(game.address);
    await game.play(...GoOn);
    const back = await placeOf(game);
    assert(Math.hypot(left[0] - back[0], left[1] - back[1]) < 5, `${left} and ${back}`);
  });
}

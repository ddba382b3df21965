// The game in the engine of iPhones (webkit.js).
const assert = require('node:assert');
const test = require('node:test');
const {Game} = require('./game.js');

const Blind = 'this WebKit draws nothing in a worker';
const hasBegun = `document.querySelector('main')?.hidden`;

test('the game starts on iPhones', {timeout: 180e3}, async t => {
  const {browser, page} = await Game.start(t, {engine: 'webkit', robot: false});
  if (!browser.drawsInWorkers) return t.skip(Blind);
  await page.until(hasBegun, 170);
});

test('who leaves the game for another page in Safari, and opens it again, goes on', {timeout: 480e3}, async t => {
  const game = await Game.start(t, {engine: 'webkit', profile: 'starter'}), {page} = game;
  if (!game.browser.drawsInWorkers) return t.skip(Blind);
  await game.play('tap dailyLoginButton', 'tap claimButton');
  const before = await game.cash();
  await page.go(`${game.address}icon-512.png`);
  await page.until(`location.pathname === '/icon-512.png'`);
  await page.go(game.address);
  await page.until(hasBegun, 120);
  assert.equal(await game.cash(), before);
});

// Drives WebKit, the engine of every browser on iPhones, by its WebDriver. A page takes those steps of chromium.js that
// the robot needs. On Linux this engine can't write to a player's files within a call: here they lie with the test.
const fs = require('fs');
const path = require('path');
const {DrivenBrowser, DrivenPage, findPort} = require('./driven.js');
const {pause} = require('./steps.js');

const Features = '--features=+OffscreenCanvas,+AllowWebGLInWorkers,+StorageAPI,+FileSystem';

// What insideWebKit.js asks of a file.
const Acts = {
  find: file => fs.accessSync(file),
  makeFile: file => fs.appendFileSync(file, ''),
  makeFolder: file => fs.mkdirSync(file, {recursive: true}),
  list: file => JSON.stringify(fs.readdirSync(file)),
  remove: file => fs.rmSync(file, {recursive: true}),
  measure: file => JSON.stringify(fs.statSync(file).size),
  resize: (file, {size}) => fs.truncateSync(file, Number(size)),
  read(file, {at, size}) {
    const bytes = Buffer.alloc(Number(size)), opened = fs.openSync(file);
    const count = fs.readSync(opened, bytes, 0, bytes.length, Number(at));
    fs.closeSync(opened);
    return bytes.subarray(0, count);
  },
  write(file, {at}, bytes) {
    const opened = fs.openSync(file, 'r+');
    fs.writeSync(opened, bytes, 0, bytes.length, Number(at));
    fs.closeSync(opened);
  },
};

class Browser extends DrivenBrowser {
  // The player's files lie in the `profile` folder. Nothing else outlives the browser.
  static async start({profile, size = [640, 288]}) {
    const browser = new Browser(), port = await findPort();
    Object.assign(browser, {files: path.join(profile, 'files'), size, address: `http://127.0.0.1:${port}`});
    fs.mkdirSync(browser.files, {recursive: true});
    browser.run(`WebKitWebDriver --port=${port}`, {HOME: profile, WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1'});
    while (!await browser.send('GET', '/status').catch(() => null)) await pause(0.1);
    return browser;
  }

  async send(method, order, values) {
    const headers = {'Content-Type': 'application/json'};
    const answer = await fetch(this.address + order, {method, headers, body: values && JSON.stringify(values)});
    const {value} = await answer.json();
    if (!answer.ok) throw new Error(`${order}: ${value.message}`);
    return value;
  }

  async open() {
    const options = {pageLoadStrategy: 'none', 'webkitgtk:browserOptions': {args: ['--automation', Features]}};
    const {sessionId, capabilities} = await this.send('POST', '/session', {capabilities: {alwaysMatch: options}});
    this.drawsInWorkers = parseFloat(capabilities.browserVersion) < 2.54;  // later ones on Linux don't
    const page = new Page(this, `/session/${sessionId}`);
    await page.prepare();
    return page;
  }
}

class Page extends DrivenPage {
  fingers = new Map();

  constructor(browser, session) {
    super(browser);
    this.session = session;
  }

  send(order, values = {}) { return this.browser.send('POST', this.session + order, values); }

  async prepare() {
    const [width, height] = this.browser.size;
    const {height: all} = await this.send('/window/rect', {width, height});
    await this.until(`innerHeight <= ${height}`);  // the page hears of it later
    await this.send('/window/rect', {width, height: all + height - await this.run('innerHeight')});  // without its bars
    const inFolder = act => ({place, ...values}, bytes) => act(path.join(this.browser.files, place), values, bytes);
    await this.leadInside(Object.fromEntries(Object.entries(Acts).map(([name, act]) => [name, inFolder(act)])),
                          'insideWebKit.js');
  }

  go(address) {
    this.hasGame = false;
    return this.send('/url', {url: address});
  }

  // Gives what the expression comes to, once it has.
  run(expression) { return this.send('/execute/sync', {script: `return (${expression})`, args: []}); }
  execute(script, ...args) { return this.send('/execute/async', {script, args}); }

  down(finger, x, y) { return this.touch('touchstart', finger, {clientX: x, clientY: y}); }
  move(finger, x, y) { return this.touch('touchmove', finger, {clientX: x, clientY: y}); }
  up(finger) { return this.touch('touchend', finger); }

  // The driver has no fingers, so these are events only.
  touch(type, finger, place) {
    place ? this.fingers.set(finger, {identifier: finger, ...place}) : this.fingers.delete(finger);
    return this.run(`(() => {
      const target = document.querySelector('canvas'), event = new Event('${type}', {bubbles: true, cancelable: true});
      event.touches = event.changedTouches = ${JSON.stringify([...this.fingers.values()])};
      for (const each of event.touches) each.target = target;
      target.dispatchEvent(event);
    })()`);
  }

  act(actions) { return this.send('/actions', {actions: [actions]}); }

  async picture(file) {
    fs.writeFileSync(file, Buffer.from(await this.browser.send('GET', `${this.session}/screenshot`), 'base64'));
  }
}

module.exports = {Browser};

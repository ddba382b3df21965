// Drives WebKit, the engine of every browser on iPhones, by its WebDriver. A page takes those steps of chromium.js that
// the robot needs. On Linux this engine can't write to a player's files within a call: here they lie with the test.
const fs = require('fs');
const path = require('path');
const {spawn} = require('child_process');
const {listen} = require('./game.js');
const {Steps, pause} = require('./steps.js');

const Features = '--features=+OffscreenCanvas,+AllowWebGLInWorkers,+StorageAPI,+FileSystem';
const LeadInside = `<script>
  const Usual = Worker;
  Worker = function(address) { return new Usual(String(address).replace('worker.js', 'insideWebKit.js')); };
</script>`;
const Keys = {Enter: '\uE007', Escape: '\uE00C', Backspace: '\uE003', Space: ' ',
              Left: '\uE012', Up: '\uE013', Right: '\uE014', Down: '\uE015'};
const inside = fs.readFileSync(path.join(__dirname, 'insideWebKit.js'), 'utf8');

const findPort = async () => {
  const server = await listen(), {port} = server.address();
  return new Promise(done => server.close(() => done(port)));
};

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

class Browser {
  // The player's files lie in the `profile` folder. Nothing else outlives the browser.
  static async start({profile, size = [640, 288]}) {
    const browser = new Browser(), port = await findPort();
    Object.assign(browser, {files: path.join(profile, 'files'), size, address: `http://127.0.0.1:${port}`});
    fs.mkdirSync(browser.files, {recursive: true});
    // It wants a screen, though nobody looks. Whenever this end of the pipe closes, the whole group ends.
    const programs = `{ Xvfb -displayfd 1 -screen 0 1280x800x24 -nolisten tcp | {
      read -r screen; DISPLAY=:$screen exec WebKitWebDriver --port=${port}; }; } & cat; kill -KILL 0`;
    const env = {...process.env, HOME: profile, WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1'};
    browser.process = spawn('sh', ['-c', programs], {detached: true, stdio: ['pipe', 'ignore', 'ignore'], env});
    browser.ended = new Promise(done => browser.process.on('exit', done));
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

  async kill() {
    this.process.stdin.end();
    await this.ended;
    this.outside?.close();
  }
}

class Page extends Steps {
  constructor(browser, session) {
    super();
    Object.assign(this, {browser, session, fingers: new Map()});
  }

  send(order, values = {}) { return this.browser.send('POST', this.session + order, values); }

  async prepare() {
    const [width, height] = this.browser.size;
    const {height: all} = await this.send('/window/rect', {width, height});
    await this.send('/window/rect', {width, height: all + height - await this.run('innerHeight')});  // without its bars

    this.browser.outside = await listen((request, answer) => this.hear(request, answer));
    this.inside = `self.outside = 'http://127.0.0.1:${this.browser.outside.address().port}/';\n${inside}\n`;
  }

  // Nothing leads into workers from outside. So the page begins with another one, which leads to the game's.
  async readSite(file) {
    if (file.endsWith('/insideWebKit.js')) return `${this.inside}${this.beforeWorkers}\nimportScripts('worker.js');`;
    const content = await super.readSite(file);
    return file.endsWith('/index.html') ? String(content).replace('<canvas', `${LeadInside}$&`) : content;
  }

  // What the game's worker says and asks.
  async hear(request, answer) {
    const {pathname, searchParams} = new URL(request.url, this.browser.address), parts = [];
    const act = pathname.slice(1), {place, ...values} = Object.fromEntries(searchParams);
    for await (const part of request) parts.push(part);
    const bytes = Buffer.concat(parts);
    answer.setHeader('Access-Control-Allow-Origin', '*');
    try {
      if (act === 'begin') this.hasGame = true;
      else if (act === 'note') this.note(values.level, String(bytes));
      else answer.write(Acts[act](path.join(this.browser.files, place), values, bytes) || '');
      answer.end();
    } catch (error) {
      answer.writeHead(404).end(String(error));
    }
  }

  go(address) {
    this.hasGame = false;
    return this.send('/url', {url: address});
  }

  // Gives what the expression comes to, once it has.
  run(expression) { return this.send('/execute/sync', {script: `return (${expression})`, args: []}); }

  async runInGame(expression) {
    const {value, failure} = await this.send('/execute/async', {args: [expression], script: `
      const [order, done] = arguments, orders = new BroadcastChannel('orders');
      orders.onmessage = ({data}) => {
        orders.close();
        done(data);
      };
      orders.postMessage(order);`});
    if (failure) throw new Error(`${expression}: ${failure}`);
    return value;
  }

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

  press(name) { return this.useKeys({type: 'keyDown', value: Keys[name] ?? String(name).toLowerCase()}); }
  release(name) { return this.useKeys({type: 'keyUp', value: Keys[name] ?? String(name).toLowerCase()}); }
  type(text) {
    return this.useKeys(...[...text].flatMap(value => [{type: 'keyDown', value}, {type: 'keyUp', value}]));
  }
  useKeys(...actions) { return this.send('/actions', {actions: [{type: 'key', id: 'keyboard', actions}]}); }

  async picture(file) {
    fs.writeFileSync(file, Buffer.from(await this.browser.send('GET', `${this.session}/screenshot`), 'base64'));
  }
}

module.exports = {Browser};

// The player's files in a browser: whatever ends it at whatever moment, each name has its old content or its new.
const assert = require('node:assert');
const fs = require('node:fs');
const path = require('node:path');
const test = require('node:test');
const vm = require('node:vm');

const source = fs.readFileSync(path.join(__dirname, '../../browser/page/files.js'), 'utf8');
const NamedFiles = vm.runInThisContext(`${source}; NamedFiles`);

class Ended extends Error {}

// A disk whose power fails after so many steps. What was not flushed by then is there, or half there, or not.
class Disk {
  isFull = false;

  constructor(count) { this.handles = Array.from({length: count}, () => this.makeHandle()); }

  start(steps) { this.steps = steps; }

  makeHandle() {
    let stored = Buffer.alloc(0), unflushed = [];
    const now = () => unflushed.reduce((content, change) => change(content), stored);
    const step = change => {
      if (this.steps-- === 0) throw new Ended();
      if (!change) return;
      if (this.isFull && change(now()).length > now().length) throw new DOMException('', 'QuotaExceededError');
      unflushed.push(change);
    };
    const sized = (content, size) => Buffer.concat([content.subarray(0, size),
                                                    Buffer.alloc(Math.max(0, size - content.length))]);
    return {
      getSize: () => now().length,
      read: (bytes, {at}) => now().subarray(at).copy(bytes),
      write(bytes, {at}) {
        const data = Buffer.from(bytes);
        step((content, share = 1) => {
          const part = data.subarray(0, data.length * share);
          const written = sized(content, Math.max(content.length, at + part.length));
          part.copy(written, at);
          return written;
        });
        return data.length;
      },
      truncate: size => step(content => sized(content, size)),
      flush: () => {
        step();
        stored = now();
        unflushed = [];
      },
      close() {},
      lose: chance => {
        const shares = [0, 0.5, 1];
        for (const change of unflushed) {
          const share = shares[Math.floor(chance() * 3)];
          if (share) stored = change(stored, share);
        }
        unflushed = [];
      },
    };
  }
}

const random = seed => () => (seed = Math.imul(seed, 48271) >>> 0) / 2 ** 32;
const contentOf = (files, name) => {
  const file = files.byName.get(name);
  if (!file) return null;
  const bytes = Buffer.alloc(files.sizeOf(file));
  files.read(file, bytes, 0);
  return bytes.toString();
};
const replace = (files, name, text) => {
  const file = files.create(name + '.new'), old = files.byName.get(name);
  files.write(file, Buffer.from(text), 0);
  files.rename(file, name);
  if (old) files.free(old);
};

// Plays one life after the other, each until the power fails.
const live = (lives, seed, check, play) => {
  const chance = random(seed), disk = new Disk(5);
  for (let life = 0; life < lives; ++life) {
    disk.start(Infinity);
    check(new NamedFiles(disk.handles), `life ${life} of seed ${seed}`);
    disk.start(Math.floor(chance() * 60));
    try {
      const files = new NamedFiles(disk.handles);
      for (let i = 0;; ++i) play(files, `${life} ${i} `.repeat(1 + Math.floor(chance() * 9)));
    } catch (error) {
      if (!(error instanceof Ended)) throw error;
    }
    for (const handle of disk.handles) handle.lose(chance);
  }
};

test('A file that is replaced while the power fails has its old content or its new', () => {
  for (let seed = 1; seed <= 300; ++seed) {
    let possible = [null];
    live(5, seed, (files, when) => {
      const found = contentOf(files, 'folder/name');
      assert.ok(possible.includes(found), `"${found}" in ${when}`);
      possible = [found];
    }, (files, text) => {
      const left = files.byName.get('folder/name.new');
      if (left) files.remove(left), files.free(left);
      possible.push(text);
      replace(files, 'folder/name', text);
      possible = [text];
    });
  }
});

test('A file that is given another name while the power fails has one of the two', () => {
  for (let seed = 1; seed <= 300; ++seed) {
    let isThere = false;
    live(5, seed, (files, when) => {
      const found = ['here', 'there'].map(name => contentOf(files, name)).filter(content => content !== null);
      if (isThere) assert.deepEqual(found, ['kept'], when);
    }, files => {
      if (!files.byName.has('here') && !files.byName.has('there')) replace(files, 'here', 'kept');
      isThere = true;
      const [from, to] = files.byName.has('here') ? ['here', 'there'] : ['there', 'here'];
      files.rename(files.byName.get(from), to);
    });
  }
});

test('A device that has filled up opens what it holds, beside a file that found no room', () => {
  const disk = new Disk(3);
  replace(new NamedFiles(disk.handles), 'name', 'kept');
  disk.handles.push(disk.makeHandle());
  disk.isFull = true;
  assert.equal(contentOf(new NamedFiles(disk.handles), 'name'), 'kept');
});

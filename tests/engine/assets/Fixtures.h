// An asset type and a component for the tests of this folder.
#pragma once

#include "engine/assets/Assets.h"
#include "tests/engine/assets/TemplateXml.h"
#include "tests/support/TestEngine.h"

namespace engine {

/// Loads the note whose key is in `next`.
struct Note {
    static constexpr std::string_view assetType = "note";
    void Encode(ByteWriter& writer) const { writer.Write(text, next); }
    static Note Decode(ByteReader& reader) { return {reader.Get<std::string>(), reader.Get<std::string>()}; }
    void Prepare() { following.FromText(next); }

    std::string text;
    std::string next;
    Handle<Note> following;
};

class Probe : public Component {
public:
    static inline std::vector<std::string> calls;

    float size = 1;
    Ref<Probe> partner;
    Handle<Note> note;
    FIELDS(Probe, size, partner, note)

    Vec3 positionWhenCreated;
    bool hadNoteWhenCreated = false;

private:
    void Created() override {
        positionWhenCreated = Owner().Position();
        hadNoteWhenCreated = bool(note);
        Tell("Created");
    }
    void Enabled() override { Tell("Enabled"); }
    void Started() override { Tell("Started"); }
    void Destroyed() override { Tell("Destroyed"); }
    void Tell(const char* callback) { calls.push_back(Concat(callback, ' ', Owner().name)); }
};

class AssetsTest : public testing::Test {
protected:
    AssetsTest() { Probe::calls.clear(); }

    void AddXml(const std::string& key, std::string_view xml) {
        const XmlTree tree = ReadTemplateXml(xml, key + ".xml");
        tree.isScene ? assets.AddBaked(key, SceneFile(tree.root, key + ".xml"))
                     : assets.AddBaked(key, Template(tree.root, key + ".xml"));
    }

    TemporaryFolder folder;
    LogCapture log;
    TestEngine engine{{.assetFolder = folder.path}};
    Assets& assets = Service<Assets>();
};

}  // namespace engine

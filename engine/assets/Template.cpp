#include "engine/assets/Template.h"

#include "engine/assets/Assets.h"
#include "engine/assets/TreeBuilder.h"

namespace engine {
namespace {

// Keeps a template loaded for as long as an object made from it lives. A copy of the object gets an empty one.
class LoadTie final : public Component {
public:
    Handle<Template> load;
};

// Tells whether the root wants to be woken. A failure leaves nothing behind.
bool BuildAsleep(const ObjectTree& tree, Object& root) {
    try {
        TreeBuilder builder(tree, root);
        builder.BuildAll();
        return builder.RootIsActive();
    } catch (const InputError&) {
        Destroy(root);
        throw;
    }
}

Ref<Object> MakeTied(const Handle<Template>& load, const Placement& placement, bool hadParent) {
    if (!load || (hadParent && !placement.parent)) return nullptr;
    Object& object = load->Make(placement);
    if (object.IsAlive()) object.Add<LoadTie>().load = load;
    return object;
}

Task<Ref<Object>> LoadAndMake(std::string key, Placement placement, bool hadParent) {
    co_return MakeTied(co_await Handle<Template>(key), placement, hadParent);
}

}  // namespace

void Template::Finish() {
    Object& trial = Object::CreateIn(Service<Scenes>().Lasting(), "");
    trial.SetActive(false);
    usedAssets = Service<Assets>().LoadsOf([&] { BuildAsleep(*this, trial); });
    Destroy(trial);
}

Object& Template::Make(const Placement& placement) const {
    Object& root = Object::CreateInactive("", placement.parent.Get());
    const bool isActive = BuildAsleep(*this, root);
    if (placement.position) root.SetPosition(*placement.position);
    if (placement.rotation) root.SetRotation(*placement.rotation);
    root.SetActive(isActive);
    return root;
}

Task<Ref<Object>> Instantiate(std::string key, Vec3 position, Quat rotation, Ref<Object> parent) {
    return LoadAndMake(std::move(key), {position, rotation, parent}, bool(parent));
}

Task<Ref<Object>> Instantiate(std::string key, Ref<Object> parent) {
    return LoadAndMake(std::move(key), {.parent = parent}, bool(parent));
}

Object* InstantiateNow(std::string_view key, const Placement& placement) {
    return MakeTied(Service<Assets>().LoadNow<Template>(key), placement, false).Get();
}

void Release(Ref<Object> object) {
    const LoadTie* tie = object ? object->Get<LoadTie>() : nullptr;
    if (tie && tie->load) Destroy(object);
}

}  // namespace engine

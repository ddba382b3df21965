#include "game/reserved/Preset.h"

#include <cxxabi.h>

namespace game {

namespace RuntimePresets {

REGISTER_COMPONENT(Preset);

bool ComponentExtensions::TransferValuesFrom(Component& comp, const Component& other) {
    if (typeid(comp) != typeid(other)) return false;
    const RecordView to = comp.FieldsOfType();
    const RecordView from = other.FieldsOfType();
    for (const Field& field : to.table->fields) field.kind->Copy(to.At(field), from.At(field), {});
    return true;
}

Component& GetOrCreateComponent(Object& target, const ComponentType& type) {
    for (Component* component : target.Components()) {
        if (component->Type().info == type.info) return *component;
    }
    return target.Add(type);
}

Preset& Preset::From(const Component& component) {
    Object& holder = Object::CreateInactive("tmp_" + component.Owner().name);
    Preset& preset = holder.Add<Preset>();
    preset.TargetComponent = GetOrCreateComponent(holder, component.Type());
    preset.UpdateFrom(&component);
    return preset;
}

bool Preset::CanBeAppliedTo(const Component* target) const {
    return target && TargetComponent && target->Type().info == TargetComponent->Type().info;
}

bool Preset::ApplyTo(Component* target) const {
    return CanBeAppliedTo(target) && ComponentExtensions::TransferValuesFrom(*target, *TargetComponent);
}

bool Preset::ApplyTo(std::span<Component* const> targets) const {
    return std::ranges::all_of(targets, [this](Component* target) { return ApplyTo(target); });
}

bool Preset::UpdateFrom(const Component* component) {
    return CanBeAppliedTo(component) && ComponentExtensions::TransferValuesFrom(*TargetComponent, *component);
}

std::string Preset::GetTargetFullTypeName() const {
    if (!TargetComponent) return "";
    const Component& values = *TargetComponent;
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(values).name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : "";
}

bool Preset::Free() {
    const Ref<Component> values = std::exchange(TargetComponent, nullptr);
    if (!values) return false;
    Destroy(values->Owner());
    return true;
}

}  // namespace RuntimePresets

}  // namespace game

// A set of values for one class of components, kept in a component of that class and copied onto others.
#pragma once

#include <span>

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

namespace RuntimePresets {

namespace ComponentExtensions {
/// Copies the listed fields; assets and references are shared, not duplicated. False unless both are of exactly the
/// same class.
bool TransferValuesFrom(Component& comp, const Component& other);
}  // namespace ComponentExtensions

Component& GetOrCreateComponent(Object& target, const ComponentType& type);

class Preset final : public Component {
public:
    /// On a hidden object of its own, which stays until Free.
    static Preset& From(const Component& component);

    /// A class that only derives from the preset's doesn't match.
    bool CanBeAppliedTo(const Component* target) const;
    bool ApplyTo(Component* target) const;
    /// Stops at the first target that doesn't match.
    bool ApplyTo(std::span<Component* const> targets) const;
    bool UpdateFrom(const Component* component);
    /// Destroys the object that holds the values. False if there is none.
    bool Free();

    /// With its namespace, and without. Both are empty without values.
    std::string GetTargetFullTypeName() const;
    std::string GetTargetTypeName() const { return TargetComponent ? TargetComponent->Type().Name() : ""; }

    Ref<Component> TargetComponent;
    FIELDS(Preset, TargetComponent)
};

}  // namespace RuntimePresets

}  // namespace game

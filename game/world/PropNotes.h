// Components and records that only hold what a scene's author has noted on a prop. The game doesn't act on them.
#pragma once

#include "engine/object/Object.h"
#include "engine/render/Material.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/records/Record.h"

namespace game {

struct SpeedometerKeeper final : Component {
    Ref<Object> speedArrow, rpmArrow;
    FIELDS(SpeedometerKeeper, speedArrow, rpmArrow)
};

struct ImpossibleKeeper final : Component {
    Ref<Object> finishTransform;
    std::vector<Ref<Object>> starTransforms;
    FIELDS(ImpossibleKeeper, finishTransform, starTransforms)
};

struct InteractiveTrigger final : Component {
    std::string voidEnterName, voidExitName;
    FIELDS(InteractiveTrigger, voidEnterName, voidExitName)
};

struct DistanceDisableObject final : Component {
    float distance = 0;
    Ref<Object> objectToDisable;
    FIELDS(DistanceDisableObject, distance, objectToDisable)
};

struct SkyTest final : Component {
    float Distance = 0;
    Ref<Object> obj;
    FIELDS(SkyTest, Distance, obj)
};

struct ParticleSimulator final : Component {
    std::vector<Ref<ParticleSystem>> ps;
    FIELDS(ParticleSimulator, ps)
};

struct LogoandCorpName final : Component {
    Ref<Object> Logo, corpName;
    std::vector<Handle<Material>> LogoMaterial;
    FIELDS(LogoandCorpName, Logo, corpName, LogoMaterial)
};

struct LogoandCorpSystem final : Component {
    Ref<Object> LogoPrefab, NamePrefab, tempLogoPrefab;
    std::vector<Ref<Object>> logoPosition, NamePosition, tempNamePrefabList;
    FIELDS(LogoandCorpSystem, LogoPrefab, NamePrefab, logoPosition, NamePosition, tempNamePrefabList, tempLogoPrefab)
};

struct Foods {
    int ID = 0;
    Handle<Texture> IMG;
    std::string Name;
    int Price = 0;
    float hungryPower = 0;
    FIELDS(Foods, ID, IMG, Name, Price, hungryPower)
};

struct Tabela {
    std::vector<Ref<Object>> Tabela_List;
    FIELDS(Tabela, Tabela_List)
};

struct RoadTexturePool {
    std::vector<Handle<Texture>> Textures;
    FIELDS(RoadTexturePool, Textures)
};

struct ScriptableMaterialsList {
    std::vector<Handle<Material>> MaterialsPool;
    FIELDS(ScriptableMaterialsList, MaterialsPool)
};

/// A material by its name, and the faulty ones that it should replace.
struct Original_Material {
    std::string Materyal_Ismi;
    Handle<Material> OrjinalMateryal;
    std::vector<Handle<Material>> HataliMaterials;
    FIELDS(Original_Material, Materyal_Ismi, OrjinalMateryal, HataliMaterials)
};

struct ScriptableMaterialFix {
    std::vector<Original_Material> MaterialPool;
    FIELDS(ScriptableMaterialFix, MaterialPool)
};

/// An item's object, with the load that keeps it.
struct AOHReference {
    std::string ItemId;
    Ref<Object> object;
    AnyHandle AsyncOperationHandle;
};

// On the models of trucks

struct PartKeeper final : Component {
    std::string carPartNo;
    Ref<Object> partsParent, roofScoopsParent;
    std::vector<Ref<Object>> wheelPositions, hoods, backBumpers, frontBumpers, sidePanels, wideBodies, windows;
    FIELDS(PartKeeper, carPartNo, partsParent, wheelPositions, hoods, backBumpers, frontBumpers, sidePanels, wideBodies,
           windows, roofScoopsParent)
};

struct PartProperties final : Component {
    std::string partNo;
    int price = 0;
    std::string name;
    Ref<Object> rearTire, frontTire;
    FIELDS(PartProperties, partNo, price, name, rearTire, frontTire)
};

struct MiscPartKeeper final : Component {
    Ref<Object> steeringWheel, speedometerParent;
    FIELDS(MiscPartKeeper, steeringWheel, speedometerParent)
};

struct RimKeeper final : Component {
    std::string rimType;
    std::vector<Ref<Object>> rims;
    FIELDS(RimKeeper, rimType, rims)
};

struct WideBodyProperties final : Component {
    float width = 0;
    FIELDS(WideBodyProperties, width)
};

struct CarCustomization final : Component {};

}  // namespace game

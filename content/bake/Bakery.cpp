#include "content/bake/Bakery.h"

#include <fnmatch.h>

#include "content/bake/PackCache.h"
#include "engine/assets/Culture.h"
#include "engine/object/Jobs.h"

namespace content {
namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;
using Patience = BakingLock::Patience;

bool Matches(std::string_view patterns, const std::string& name) {
    return std::ranges::any_of(SplitAtCommas(patterns), [&](std::string_view pattern) {
        return fnmatch(std::string(pattern).c_str(), name.c_str(), 0) == 0;
    });
}

bool IsSoundPack(const fs::path& file) {
    try {
        return Pack(file).Has(Baking::Expectations);
    } catch (const InputError&) {
        return false;
    }
}

struct Order {
    enum class State { Unplanned, BeingPlanned, Wanted, Ready, LeftOut, Failed };

    const Recipe* recipe;
    std::vector<Order*> after;
    int round = 0;  // later than all that it comes after
    fs::path cached, place;
    State state = State::Unplanned;
};

using enum Order::State;

class Bakery {
public:
    Bakery(const std::vector<Recipe>& recipes, const BakerySettings& settings)
        : settings(settings), digests(settings.sourceFolder) {
        for (const Recipe& recipe : recipes)
            if (!orders.try_emplace(recipe.pack, &recipe).second) throw InputError("two recipes make ", recipe.pack);
    }

    bool Run() {
        fs::create_directories(settings.cacheFolder);
        fs::create_directories(settings.assetFolder);
        for (auto& [name, order] : orders) Plan(order);
        wanted = Count(Wanted);
        for (int round = 0; Count(Wanted) > 0; ++round) BakeRound(round);
        RemoveForeignPacks();
        if (baked > 0) PruneCache(settings.cacheFolder, settings.mostCacheBytes);
        if (Count(LeftOut) > 0) Tell(Count(LeftOut), " packs are left out and may be old or missing");
        return Count(Failed) == 0 && CheckKeys();
    }

private:
    void Plan(Order& order) {
        const Recipe& recipe = *order.recipe;
        if (order.state == BeingPlanned) throw InputError(recipe.pack, " is to be baked after itself");
        if (order.state != Unplanned) return;
        order.state = BeingPlanned;
        for (const std::string& pattern : recipe.after) PlanEarlier(order, pattern);
        order.cached = settings.cacheFolder / Concat(recipe.pack, '-', Fingerprint(order), ".pack");
        order.place = settings.assetFolder / recipe.group / (recipe.pack + ".pack");

        const bool isChosen =
            (settings.only.empty() || Matches(settings.only, recipe.pack)) && !Matches(settings.skip, recipe.pack);
        if (IsSoundPack(order.cached) && !(isChosen && settings.again)) return Deliver(order);
        order.state = isChosen ? Wanted : LeftOut;
    }

    void PlanEarlier(Order& order, const std::string& pattern) {
        const size_t before = order.after.size();
        for (auto& [name, earlier] : orders) {
            if (&earlier == &order || !Matches(pattern, name)) continue;
            Plan(earlier);
            order.after.push_back(&earlier);
            order.round = std::max(order.round, earlier.round + 1);
        }
        if (order.after.size() == before)
            throw InputError(order.recipe->pack, " comes after ", pattern, ", which is no pack");
    }

    std::string Fingerprint(const Order& order) {
        std::string facts = Concat("format ", Pack::FormatVersion, '\n', digests.Of(order.recipe->sources), '\n');
        for (const Order* earlier : order.after) facts += earlier->cached.filename().string() + '\n';
        return Digest(facts);
    }

    // What another checkout is baking is left to it at first, and waited for only when nothing else remains.
    void BakeRound(int round) {
        std::vector<Order*> due;
        for (auto& [name, order] : orders) {
            if (order.state != Wanted || order.round != round) continue;
            const bool canBegin =
                std::ranges::all_of(order.after, [](Order* earlier) { return earlier->state == Ready; });
            canBegin ? due.push_back(&order) : void(order.state = LeftOut);
        }
        ParallelFor(int(due.size()), [&](int i) {
            if (!due[i]->recipe->usesEngine) Attempt(*due[i], Patience::GiveUp);
        });
        for (Patience patience : {Patience::GiveUp, Patience::Wait}) {
            for (Order* order : due)
                if (order->state == Wanted) Attempt(*order, patience);
        }
    }

    void Attempt(Order& order, Patience patience) {
        try {
            if (patience == Patience::Wait && !IsSoundPack(order.cached))
                Tell("waiting for another build that bakes ", order.recipe->pack);
            const BakingLock lock(order.cached, patience);
            if (!lock.IsHeld()) return;
            if (settings.again || !IsSoundPack(order.cached)) BakeIntoCache(order);
            Deliver(order);
        } catch (const std::exception& error) {
            order.state = Failed;
            Tell("error in ", order.recipe->pack, ": ", error.what());
        }
    }

    void BakeIntoCache(const Order& order) {
        const Clock::time_point start = Clock::now();
        Baking baking(*order.recipe, settings.sourceFolder, settings.assetFolder);
        order.recipe->bake(baking);
        baking.Save(order.cached);
        const Culture english;
        Tell('[', ++baked, '/', wanted, "] ", order.recipe->pack, ": ",
             english.Fixed(double(fs::file_size(order.cached)) / 1e6, 1), " MB in ",
             english.Fixed(std::chrono::duration<double>(Clock::now() - start).count(), 1), " s");
    }

    void Deliver(Order& order) {
        LinkPack(order.cached, order.place);
        order.state = Ready;
    }

    void RemoveForeignPacks() const {
        std::set<fs::path> foreign;
        for (const auto& entry : fs::recursive_directory_iterator(settings.assetFolder))
            if (entry.path().extension() == ".pack") foreign.insert(entry.path());
        for (const auto& [name, order] : orders)
            if (order.state == Ready || IsSoundPack(order.place)) foreign.erase(order.place);
        for (const fs::path& file : foreign) fs::remove(file);
    }

    // While packs are left out, nobody can tell whether a key is missing.
    bool CheckKeys() {
        std::map<std::string, Pack> packs;
        for (const auto& [name, order] : orders)
            if (order.state == Ready) packs.try_emplace(name, order.place);

        int faults = 0;
        std::map<AssetName, std::string_view> makers;
        for (const auto& [name, pack] : packs) {
            for (AssetName asset : pack.Names()) {
                if (asset == Baking::Expectations || makers.try_emplace(asset, name).second) continue;
                Tell("error: both ", makers[asset], " and ", name, " make ", asset.ToText());
                ++faults;
            }
        }
        if (Count(LeftOut) > 0) return faults == 0;
        for (const auto& [name, pack] : packs) {
            for (const auto& [type, key] : Baking::ExpectedBy(pack)) {
                if (makers.contains({type, key})) continue;
                Tell("error: ", name, " names ", AssetName{type, key}.ToText(), ", which no pack has");
                ++faults;
            }
        }
        return faults == 0;
    }

    int Count(Order::State state) const {
        return int(std::ranges::count(orders | std::views::values, state, &Order::state));
    }

    void Tell(const auto&... pieces) {
        const std::lock_guard lock(telling);
        if (settings.tell) settings.tell(Concat("bake: ", pieces...));
    }

    const BakerySettings& settings;
    SourceDigests digests;
    std::map<std::string, Order> orders;
    int wanted = 0;
    std::atomic<int> baked = 0;
    std::mutex telling;
};

}  // namespace

bool Bake(const std::vector<Recipe>& recipes, const BakerySettings& settings) {
    return Bakery(recipes, settings).Run();
}

}  // namespace content

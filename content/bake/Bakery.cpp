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
    enum class State { Unplanned, BeingPlanned, Wanted, LeftToOthers, Ready, LeftOut, Failed };

    explicit Order(const Recipe* recipe) : recipe(recipe) {}

    void Settle(State next) {
        state = next;
        state.notify_all();
    }

    const Recipe* recipe;
    std::vector<Order*> after;
    int round = 0;  // later than all that it comes after
    bool isAwaited = false;
    fs::path cached, place;
    std::atomic<State> state = State::Unplanned;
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
        // What another checkout is baking is left to it at first, and waited for only when nothing else remains.
        for (const Patience patience : {Patience::GiveUp, Patience::Wait}) BakeWanted(patience);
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
            earlier.isAwaited = true;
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

    // The packs that need an engine, of which there is one at a time, are baked beside the others.
    void BakeWanted(Patience patience) {
        std::vector<Order*> plain, staged;
        for (Order& order : orders | std::views::values | std::views::reverse) {
            if (order.state == LeftToOthers) order.state = Wanted;
            if (order.state == Wanted) (order.recipe->usesEngine ? staged : plain).push_back(&order);
        }
        // What others wait for comes first. The world's cells are many and small, and the first by name: last of all,
        // they leave no core idle while another ends something long.
        const auto turn = [](const Order* order) { return std::pair(order->round, !order->isAwaited); };
        std::ranges::stable_sort(plain, {}, turn);
        std::ranges::stable_sort(staged, {}, turn);
        std::thread baker([&] { ParallelFor(int(plain.size()), [&](int i) { Attempt(*plain[i], patience); }); });
        for (Order* order : staged) Attempt(*order, patience);
        baker.join();
    }

    void Attempt(Order& order, Patience patience) {
        for (Order* earlier : order.after) earlier->state.wait(Wanted);
        const auto isAny = [&](Order::State state) {
            return std::ranges::any_of(order.after, [=](const Order* earlier) { return earlier->state == state; });
        };
        if (isAny(Failed) || isAny(LeftOut)) return order.Settle(LeftOut);
        if (isAny(LeftToOthers)) return order.Settle(LeftToOthers);
        try {
            if (patience == Patience::Wait && !IsSoundPack(order.cached))
                Tell("waiting for another build that bakes ", order.recipe->pack);
            const BakingLock lock(order.cached, patience);
            if (!lock.IsHeld()) return order.Settle(LeftToOthers);
            if (settings.again || !IsSoundPack(order.cached)) BakeIntoCache(order);
            Deliver(order);
        } catch (const std::exception& error) {
            order.Settle(Failed);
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
        order.Settle(Ready);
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
        return int(std::ranges::count_if(orders | std::views::values,
                                         [=](const Order& order) { return order.state == state; }));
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

#include "game/backend/wire/EmbeddedTransport.h"

#include "engine/assets/Assets.h"
#include "engine/device/kits/Kits.h"
#include "engine/device/kits/StandIns.h"
#include "game/core/Deployment.h"
#include "records/catalogue/Rewards.h"
#include "server/StoreReceipts.h"

namespace game {

EmbeddedTransport::EmbeddedTransport(const server::Options& options) : server(options) {
    Service<Kits>().store->SignWith(
        [key = options.storeKey](const std::string& id) { return server::SignReceipt(key, id); });
}

server::Options EmbeddedTransport::UsualOptions() {
    const Handle<Data> content = Service<Assets>().LoadNow<Data>("backend/content");
    if (!content) throw InputError("The asset \"backend/content\" is missing: the backend has no catalogue.");

    const EngineSettings& settings = Engine::Current().settings;
    server::Options options;
    options.content = content->text;
    options.clock = Time::Utc;
    const Deployment& deployment = Service<Deployment>();
    options.followPages = {{NameOf(SocialMediaType::Facebook), deployment.VANT_FACEBOOK_LINK},
                           {NameOf(SocialMediaType::Instagram), deployment.VANT_INSTAGRAM_LINK},
                           {NameOf(SocialMediaType::Twitter), deployment.VANT_TWITTER_LINK},
                           {NameOf(SocialMediaType::Discord), deployment.VANT_DISCORD_LINK}};
    options.worker = !settings.waitForJobs;
    options.seed = settings.seed;
    if (!settings.saveFolder.empty()) options.databasePath = settings.saveFolder / "players.db";
    // Without the stand-in store, nobody is to sign receipts on this device: the backend then believes none.
    if (HasFreeGoods) {
        options.storeKey =
            settings.saveFolder.empty() ? server::NewStoreKey() : server::StoreKeyAt(settings.saveFolder / "store.key");
    }
    return options;
}

}  // namespace game

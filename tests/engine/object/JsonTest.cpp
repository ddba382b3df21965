#include "engine/object/Json.h"

#include "tests/support/TestEngine.h"

namespace engine {
namespace {

ENUM(Cargo, None, Logs = 4, Fuel);

struct Stop {
    uint8_t minutes = 5;
    FIELDS(Stop, minutes)
};

struct Load {
    float tons = 1.5f;
    Cargo cargo = Cargo::Logs;
    FIELDS(Load, tons, cargo)
};

struct Trip : Load {
    String name = "a";
    Shared<Stop> first = New<Stop>();
    List<Stop> stops;
    Map<int> prices;
    MORE_FIELDS(Trip, Load, name, first, stops, prices)
};

TEST(Json, ReadsByTheRules) {
    const std::string untouched =
        R"({"tons":1.5,"cargo":"Logs","name":"a","first":{"minutes":5},"stops":[],"prices":{}})";
    const struct {
        const char* text;
        std::string written;  // a piece of it
        const char* error = "";
    } cases[] = {
        {R"({"Tons": 9, "unknown": [1]})", untouched},
        {R"({"tons": null, "cargo": null})", untouched},
        {R"({"name": null, "first": null, "stops": null, "prices": null})",
         R"("name":null,"first":null,"stops":null,"prices":null)"},
        {R"({"name": ""})", R"("name":"")"},
        {R"({"name": "\"\u0001\nü"})", R"("name":"\"\u0001\nü")"},
        {R"({"cargo": "fUEL"})", R"("cargo":"Fuel")"},
        {R"({"cargo": 5})", R"("cargo":"Fuel")"},
        {R"({"cargo": "77"})", R"("cargo":"77")"},
        {R"({"prices": {"z": 1.9, "a": -2}})", R"("prices":{"z":1,"a":-2})"},
        {R"({"tons": 3, "cargo": "Milk"})", untouched, R"(cargo: "Milk" is none of its names)"},
        {R"({"first": {"minutes": 9}, "tons": "3"})", untouched, "tons: a number is expected"},
        {R"({"stops": [{}, {"minutes": 256}]})", untouched, "stops[1].minutes: the number is out of range"},
        {R"({"tons": )", untouched, "no JSON at byte 10"},
    };
    for (const auto& test : cases) {
        Trip trip;
        EXPECT_EQ(FromJson(test.text, trip).error, test.error) << test.text;
        EXPECT_THAT(ToJson(trip), testing::HasSubstr(test.written)) << test.text;
    }
}

TEST(Json, KeepsEveryFloatAndSurvivesBrokenTexts) {
    Random random;
    for (int i = 0; i < 20000; ++i) {
        const float value = i == 0 ? -0.0f : i == 1 ? INFINITY : std::bit_cast<float>(uint32_t(random.Bits()));
        float back = 1;
        ASSERT_TRUE(FromJson(ToJson(value), back)) << ToJson(value);
        ASSERT_TRUE(std::isnan(value) ? std::isnan(back) : std::memcmp(&value, &back, 4) == 0) << ToJson(value);
    }
    std::string back;
    EXPECT_TRUE(FromJson(ToJson(std::string("cut \xC3")), back));
    EXPECT_EQ(back, "cut \uFFFD");
}

struct Sign {
    Vec3 position;
    Color color;
    std::vector<Cargo> cargoes;
    Stop stop;
    Ref<Object> post;
    FIELDS(Sign, position, color, cargoes, stop, post)
};

TEST(Fields, TakeTheTextOfSceneFiles) {
    const struct {
        const char* name;
        const char* text;
        const char* outcome;
    } cases[] = {
        {"position", "1 -2.5 3", "[1,-2.5,3]"},
        {"color", "#F00", "[1,0,0,1]"},
        {"cargoes", "Logs, Fuel", R"(["Logs","Fuel"])"},
        {"stop.minutes", "9", R"({"minutes":9})"},
        {"position", "1 2", "position: 3 numbers are expected"},
        {"colour", "#F00", R"(Sign has no field "colour")"},
        {"post", "Left/Post", R"(post: there is no object "Left/Post")"},
    };
    for (const auto& test : cases) {
        Sign sign;
        const ReadResult result = SetField(FieldsOf(sign), test.name, test.text);
        EXPECT_THAT(result ? ToJson(sign) : result.error, testing::HasSubstr(test.outcome));
    }
}

TEST(Fields, MergeOnlyWhatIsSet) {
    Trip trip, change;
    change.name = nullptr;
    change.first->minutes = 9;
    MergeWhereSet(FieldsOf(trip), FieldsOf(change));
    EXPECT_EQ(trip.name, "a");
    EXPECT_EQ(trip.first->minutes, 9);
    EXPECT_NE(trip.first, change.first);
}

}  // namespace
}  // namespace engine

// The small values that other records are made of: money, calendar times, cells and saved poses.
#pragma once

#include <chrono>
#include <optional>

#include "records/Record.h"

namespace records {

ENUM(CurrencyCode, None, CM, DM, TC, RM);  // cash, diamonds, truck coins, real money

/// An amount of one currency: every price, reward and fine.
struct VantCurrency {
    records::CurrencyCode CurrencyCode = CurrencyCode::None;
    uint32_t Amount = 0;  // unsigned: subtract in a wider, signed type
    FIELDS(VantCurrency, CurrencyCode, Amount)
};

using DateTime = std::chrono::sys_time<std::chrono::milliseconds>;

/// A calendar time without zone. Real-time stamps hold UTC; the game clock and mission windows hold the game's own
/// calendar. The two are never compared with each other.
struct VantTimeData {
    float Hour = 0;  // with its fraction
    int Day = 0;     // day of the month, counted from 1
    int Month = 0;   // month, counted from 1
    int Year = 0;
    FIELDS(VantTimeData, Hour, Day, Month, Year)

    /// Days and months beyond their range roll over; parts below 1 count as 1.
    DateTime ToDateTime() const;
    /// No time is stored as the first moment of year 1.
    void SetDateTime(std::optional<DateTime> time);
    static Shared<VantTimeData> From(std::optional<DateTime> time);
};

ENUM(TimeType, None, RealTime, GameTime);

/// The window of an offer, on the game clock. The offer is withdrawn at availableEnd.
struct MissionTimeData {
    records::TimeType TimeType = TimeType::None;
    Shared<VantTimeData> availableEnd = New<VantTimeData>();   // the offer is withdrawn at this game time
    Shared<VantTimeData> deliveryStart = New<VantTimeData>();  // start of the delivery window shown
    Shared<VantTimeData> deliveryEnd = New<VantTimeData>();    // end of the delivery window shown
    FIELDS(MissionTimeData, TimeType, availableEnd, deliveryStart, deliveryEnd)
};

/// The index of a map cell. A plain value, never null.
struct SerializeVector2Int {
    int X = 0;
    int Y = 0;
    FIELDS(SerializeVector2Int, X, Y)

    bool operator==(const SerializeVector2Int&) const = default;
};

/// A position, or a rotation as Euler angles in degrees.
struct SerializeVector3 {
    float X = 0;
    float Y = 0;
    float Z = 0;
    FIELDS(SerializeVector3, X, Y, Z)
};

/// One saved pose.
struct SpawnPointReference {
    Shared<SerializeVector3> spawnPointPosition = New<SerializeVector3>();
    Shared<SerializeVector3> spawnPointEuler = New<SerializeVector3>();  // rotation as Euler angles in degrees
    FIELDS(SpawnPointReference, spawnPointPosition, spawnPointEuler)
};

/// The poses from which a drive resumes.
struct SpawnPointData {
    Shared<SpawnPointReference> characterLastPoint = New<SpawnPointReference>();
    Shared<SpawnPointReference> truckLastPoint = New<SpawnPointReference>();
    Shared<SpawnPointReference> trailerLastPoint = New<SpawnPointReference>();
    FIELDS(SpawnPointData, characterLastPoint, truckLastPoint, trailerLastPoint)
};

/// Poses and the cell that they lie in. All cells share one frame: without it the same figures are 39 places.
struct RigPlace {
    SerializeVector2Int cell;
    Shared<SpawnPointData> poses;
};

struct UpgradePrice {
    int Level = 0;  // the level that the price buys
    Shared<VantCurrency> vantCurrency = New<VantCurrency>();
    FIELDS(UpgradePrice, Level, vantCurrency)
};

}  // namespace records

// Title data about the offences: what each costs, by its repetition.
#pragma once

#include "records/Values.h"

namespace records {

ENUM(ViolationType, None, RedLight, Accident, HighSpeed, Sleepless, Hunger, Toilet);

struct ViolationPenalty {
    int Order = 0;  // which repetition of the offence (first, second, ...)
    Shared<VantCurrency> penaltyCurrency = New<VantCurrency>();
    FIELDS(ViolationPenalty, Order, penaltyCurrency)
};

struct Violation {
    records::ViolationType ViolationType = ViolationType::None;
    List<Shared<ViolationPenalty>> violationPenaltyList;
    FIELDS(Violation, ViolationType, violationPenaltyList)
};

/// Key "ViolationData".
struct ContentViolationData {
    Shared<Violation> redLightViolation = New<Violation>(ViolationType::RedLight);
    Shared<Violation> accidentViolation = New<Violation>(ViolationType::Accident);
    Shared<Violation> highSpeedViolation = New<Violation>(ViolationType::HighSpeed);
    Shared<Violation> sleeplessViolation = New<Violation>(ViolationType::Sleepless);
    Shared<Violation> hungerViolation = New<Violation>(ViolationType::Hunger);
    Shared<Violation> toiletViolation = New<Violation>(ViolationType::Toilet);
    FIELDS(ContentViolationData, redLightViolation, accidentViolation, highSpeedViolation, sleeplessViolation,
           hungerViolation, toiletViolation)
};

}  // namespace records

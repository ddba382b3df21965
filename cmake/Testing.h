// What every test needs, compiled once.

#include "Common.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

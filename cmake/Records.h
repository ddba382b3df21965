// What whoever works with records needs of them, compiled once. Whatever uses this is compiled anew when one of these
// headers changes: tables that are often edited stay out.

#include "Common.h"

#include "engine/object/Json.h"
#include "records/Values.h"

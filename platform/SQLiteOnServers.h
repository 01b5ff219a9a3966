// What SQLite needs so that several computers can use one file of a server.
#pragma once

namespace platform {

void setUpSQLite();  // once, before its first use

}  // namespace platform

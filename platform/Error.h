// The one error type: what code tests by its number, and what a user is told.
#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <utility>

namespace platform {

struct Error : std::runtime_error {  // what() is the description
    Error(std::int32_t errorNumber, const std::string& description, std::string errorSource = {})
        : std::runtime_error(description), number(errorNumber), source(std::move(errorSource)) {}

    std::int32_t number;
    std::string source;  // the class and member that failed, "clsGeometry.Span"
};

// Numbers that the layer itself raises, or that callers test.
enum ErrorNumber : std::int32_t {
    errInvalidArgument = 5,  // also: no such key in a list
    errOverflow = 6,
    errIndex = 9,  // position out of range
    errDivisionByZero = 11,
    errTypeMismatch = 13,  // the text is not a number
    errFileNotFound = 53,
    errFileExists = 58,
    errReadPastEnd = 62,
    errPermissionDenied = 70,
    errObjectNotSet = 91,
    errInvalidNull = 94,
    errKeyExists = 457,
    errPrinter = 482,
    errNotEditing = 3020,  // a column was set, or a row stored, without edit() or add()
    errNoCurrentRow = 3021,
    errDatabaseNotFound = 3024,
    errDatabaseInUse = 3045,  // exclusive use was asked for and others have the file open
    errDisk = 3043,           // the disk is full or fails
    errSql = 3075,            // the statement is wrong, or breaks a rule of the table
    errDatabaseExists = 3204,
    errNoSuchColumn = 3265,
    errNotADatabase = 3343,                       // a file of another kind, or an empty one
    errOpenedExclusively = 3356,                  // another process has the file for itself
    errObjectBase = -2147221504,                  // the system's own numbers are this plus an offset
    errOutputNotOpened = errObjectBase + 0x202,   // a PDF file may not be written
    errDatabaseReplaced = errObjectBase + 0x210,  // or moved or deleted, since it was opened
};

}  // namespace platform

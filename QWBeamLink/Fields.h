// How the objects of this library travel between the two programs.
#pragma once

// Gives a class the member `serialize`, by which an archive writes or reads it. The list names all its
// fields in their order; one that is forgotten does not compile.
#define MIREVO_FIELDS(...)             \
    template <class Archive>           \
    void serialize(Archive& archive) { \
        auto& [__VA_ARGS__] = *this;   \
        archive(__VA_ARGS__);          \
    }

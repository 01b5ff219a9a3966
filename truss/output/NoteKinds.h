// The kinds of shop notes, by the file that words them.
#pragma once
#include <span>

#include "ShopNoteOutput.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/services/Services.h"

namespace trelvapi {

using ShopNotes = Table<std::string>;

// ShopNoteOutput.cpp
void AddShopNote(ShopNotes& notes, platform::Text text);  // an empty one adds nothing

// A tag of a text, and what takes its place.
struct Filling {
    platform::Text tag;
    std::string value;
};

std::string noteText(const ShopNoteContext& context, TextId text,
                     std::initializer_list<Filling> fillings = {});

// The text of a part; empty for a part that has none.
std::string partText(const ShopNoteContext& context, std::span<const PartText> texts, int part,
                     std::initializer_list<Filling> fillings = {});

int chordMaterialID(const ShopNoteContext& context, int row);

// PinNotes.cpp
void AddTopChordTensionNotes(const ShopNoteContext& context, ShopNotes& notes);
void AddLoadPinNotes(const ShopNoteContext& context, ShopNotes& notes);
void AddPinSizeLoadNotes(const ShopNoteContext& context, ShopNotes& notes);

// ClipNotes.cpp
void AddClipReactionNotes(const ShopNoteContext& context, ShopNotes& notes);
void AddEndLengthNotes(const ShopNoteContext& context, ShopNotes& notes);
void AddBearingClipNotes(const ShopNoteContext& context, ShopNotes& notes);

// ReinforcementNotes.cpp
void AddReinforcementLengthNotes(const ShopNoteContext& context, ShopNotes& notes);
void AddReinforcementNotes(const ShopNoteContext& context, ShopNotes& notes);

}  // namespace trelvapi

// The codes of the exchanged objects. Records keep a code as a plain number: both programs also pass values
// that have no name here, such as series 14, and 0 where nothing was set.
#pragma once
#include <cstdint>

namespace mirevo {

// Programs, users and kinds of members.

enum enmProgram : std::int32_t { prgQuendra = 1, prgTrelvane = 2 };

// What the truss engine is asked to do. Callers add the option bits 4, 8 and 16.
enum Trelvapi_Actions : std::int32_t {
    apiDesignOnly = 0,
    apiSaveOnly = 1,
    apiOptimizeDesign = 2,
    apiLoadTables = 3,
};

enum UserType : std::int32_t { ArchitectEngineers = 2, InternalSales = 3, VostrelEngineering = 4 };

enum SupplierType : std::int32_t { ST_Custom = 2 };

enum MemberType : std::int32_t { MT_Joist = 1, MT_FlushBeam = 2, MT_DropBeam = 4 };

enum SystemType : std::int32_t { SysT_Floor = 1, SysT_Roof = 2 };

enum StructuralClassification : std::int32_t { SC_Commercial = 1, SC_FactoryBuilt = 7, SC_Residential = 11 };

// Codes and methods of design.

enum BuildingCode : std::int32_t {
    BuildCode_BOCA = 1,
    BuildCode_DSA = 2,
    BuildCode_HAWI = 3,
    BuildCode_LAC = 4,
    BuildCode_IBC = 5,
    BuildCode_SBCC = 6,
    BuildCode_UBC = 7,
    BuildCode_NBCC = 8,
    BuildCode_HUD = 16,
};

enum DesignMethod : std::int32_t { DM_ASD = 1, DM_LSD = 2 };  // allowable stress, limit states

// Decks and ceilings.

enum SheathingAttachmentType : std::int32_t { ST_NoDecking = 3, ST_Nailed = 2, ST_GluedAndNailed = 1 };

enum SheathingType : std::int32_t {
    ShthngTyp_RoofSheathing = 1,
    ShthngTyp_Plywood = 2,
    ShthngTyp_OSB = 3,
    ShthngTyp_Chipboard = 4,
    ShthngTyp_PerformancePlus = 5,
};

// The floor deck as the member program codes it: its thickness in inches times 100000, then the nominal one
// times 1000 (23/32 in is sold as 3/4 in).
enum DeckMaterial : std::int32_t {
    DM_071875_0750_Dornvale = 19,
    DM_087500_1000_Panels = 20,
    DM_059375_0625_Panels = 21,
    DM_059375_0625_Panels_Alt = 22,
    DM_071875_0750_Panels = 23,
    DM_087500_1000_Panels_Alt = 24,
    DM_112500_Panels = 25,
};

// The same decks as the truss engine codes them.
enum QW_DeckMaterial : std::int32_t {
    dm059375_0625_Panels = 3,
    dm071875_0750_Panels = 4,
    dm071875_0750_Dornvale = 5,
    dm087500_1000_Panels = 6,
    dm112500_Panels = 7,
};

enum enmCeilingType : std::int32_t {
    CT_None = 1,
    CT_Suspended = 2,
    CT_HalfInchGypsum = 3,
    CT_FiveEightsGypsum = 4,
};

// Ends and supports.

// Values for each end of a member are kept for the left and the right one only.
enum LatticaTrussEnd : std::int32_t { QW_Left = 1, QW_Right = 2, QW_Ridge = 3, QW_RidgeCorrection = 4 };

enum LatticaChord : std::int32_t { QW_Top = 1, QW_Bottom = 2 };  // the chord that an end bears on

// The point of a support from which the span is measured.
enum LatticaReferenceSpan : std::int32_t { QW_OutsideFace = 1, QW_Centerline = 2, QW_InsideFace = 3 };

enum SupportMaterial : std::int32_t {
    StudWall = 1,
    Trimmers = 2,
    VerticalLedgerOnMasonryWall = 3,
    VerticalLedgerOnFrameWall = 4,
    PlateOnSteelBeam = 5,
    PlateOnMasonryWall = 6,
    MasonryWallWithEmbeddedHanger = 7,
    PocketInMasonryWall = 8,
    SteelBeamWithWeldedHanger = 9,
    VekIBeam = 10,
    LVLBeam = 11,
    GlulamOrSolidSawnLumberBeam = 12,
    ThreadedRod = 13,
    ConcreteFloor = 14,
    SteelColumn = 15,
    WoodColumn = 16,
    PSLBeam = 17,
    LSLBeam = 18,
    SteelSupport = 19,
};

enum BearingClipType : std::int32_t { CL_Default = 6, CL_ZClip = 7, CL_PClip = 8, CL_TClip = 9 };

// Products.

enum ProfileType : std::int32_t { Parallel = 1, Tapered = 2, Pitched = 3, Cambered = 4 };

enum LatticaSeries : std::int32_t {
    QW_B = 5,
    QW_N = 6,
    QW_NP = 7,
    QW_NQ = 8,
    QW_R = 9,
    QW_T = 10,
    QW_V = 11,
    QW_NZ = 12,
    QW_VZ = 13,
};

enum TreatmentType : std::int32_t {
    WLM1 = 1,
    WLM2 = 2,
    WLM3 = 3,
    CNA2 = 5,
    PEN2 = 7,
    HCL1 = 8,
    TRI2 = 9,
    Untreated = 10,
    VAQ1 = 12,
    K8S1 = 13,
    K8S2 = 14,
    ZBS1 = 15,
};

// Loads.

// A load "anywhere" may stand at any place between its two locations.
enum LoadType : std::int32_t { LT_Distributed = 1, LT_Concentrated = 2, LT_Anywhere = 3 };

enum enmLoadStyle : std::int32_t { LdStyleConcentrated = 1, LdStyleDistributed = 2, LdStyleBoth = 3 };

enum LoadGroupType : std::int32_t { LT_Primary = 1, LT_Wind = 3, LT_50psfCheck = 4 };

// The class that a load's duration factor goes by.
enum LoadClass : std::int32_t {
    LC_Floor = 1,
    LC_Roof = 3,
    LC_Snow = 2,
    LC_Seismic = 4,
    LC_Wind = 5,
    LC_Live = 7,
    LC_Dead = 8,
};

// Results and messages.

enum enmErrorType : std::int32_t {
    errtype_Error = 1,
    errtype_Warning = 2,
    errtype_Constraint = 3,
    errtype_AdditionalInfo = 4,
    errtype_None = 0,
};

// The messages that a client tells by their MessageID.
enum KnownMessage : std::int32_t {
    lightTrussMessage = 25013,  // advice for a truss that passes
    inputRefusedMessage = 99001,
    noBearingClipMessage = 99002,
    specialHardwareMessage = 99003,
    incompleteRankingMessage = 99005,
    // These two are marked to be ignored, and carry a rating, a "|" and its note.
    vibrationCarrier = 99091,
    performanceCarrier = 99092,
};

enum MessageType : std::int32_t { MT_Warning = 0, MT_Constraint = 1 };

// The section of the printed output that a message belongs to.
enum MessageOutputLocation : std::int32_t {
    MO_DetailedOutputOnly = 0,
    MO_Loads = 1,
    MO_Supports = 2,
    MO_DesignControls = 3,
    MO_AdditionalNotes = 4,
};

enum CriticalCheckType : std::int32_t {
    ChkLiveLoadDeflection = 3,
    ChkTotalLoadDeflection = 4,
    ChkReaction = 5,
    ChkPin = 7,
    ChkWeb = 8,
    ChkChord = 9,
    ChkBrgControl = 10,
};

// Where the live load stands.
enum LoadingPatternType : std::int32_t {
    PatTyp_Full = 1,
    PatTyp_BothCantUnloaded = 2,
    PatTyp_MainSpanUnloaded = 3,
    PatTyp_LeftCantUnloaded = 4,
    PatTyp_RightCantUnloaded = 5,
};

enum DeflectionLocation : std::int32_t { Loc_LeftCant = 1, Loc_RighCant = 2, Loc_MainSpan = 3 };

enum DeflectionType : std::int32_t { DeflT_Live = 1, DeflT_Total = 2 };

// What limits the shear at a support: the bearing clip, the safe load, or bearing across the grain.
enum ControlsQWShearCapacity : std::int32_t {
    QWS_BrgClip = 0,
    QWS_SafeLoad = 1,
    QWS_Perp2Grain4BrgPanel = 2,
    QWS_Perp2Grain = 3,
};

}  // namespace mirevo

-- The tables of a project file. A member is one row of Spans, with its rows in Application, Product, Loads and
-- HoleInfo. Lengths are in feet, sections and holes in inches, loads in pounds and feet.

CREATE TABLE Project (
    ProjID INTEGER PRIMARY KEY AUTOINCREMENT,
    JobNo TEXT(50) COLLATE NOCASE,
    Project TEXT(50) COLLATE NOCASE,
    Location TEXT(64) COLLATE NOCASE,
    Designer TEXT(64) COLLATE NOCASE,
    "Desc" TEXT(255) COLLATE NOCASE,
    BuildingCode LONG NOT NULL DEFAULT 65537  -- a DesignMethodCode; below zero for a Canadian code
);

-- What the member carries for its use: area loads in psf, concentrated ones in lb.
CREATE TABLE Application (
    AppID INTEGER PRIMARY KEY AUTOINCREMENT,
    ProjID LONG,
    AppClassID LONG DEFAULT 0,
    LiveLoad SINGLE DEFAULT 0,
    DeadLoad SINGLE DEFAULT 0,
    PartitionLoad SINGLE DEFAULT 0,
    TotalLoad SINGLE DEFAULT 0,
    SafeLoad SHORT DEFAULT 0,
    RoamingLoad SINGLE DEFAULT 0,
    LoadDur SHORT DEFAULT 100,  -- percent
    LoadDurIndex SHORT DEFAULT 1,
    MemUse TEXT(50) COLLATE NOCASE,
    "Desc" TEXT(255) COLLATE NOCASE
);

CREATE TABLE Spans (
    SpanID INTEGER PRIMARY KEY AUTOINCREMENT,
    ProjID LONG,
    AppID LONG,
    Mark TEXT(50) COLLATE NOCASE,
    Span1 SINGLE DEFAULT 0,
    Span2 SINGLE DEFAULT 0,
    Span3 SINGLE DEFAULT 0,
    Span4 SINGLE DEFAULT 0,
    Span5 SINGLE DEFAULT 0,
    SType1 LONG DEFAULT 0,  -- the left end; SType2 is the right end, the others stand between
    SType2 LONG DEFAULT 0,
    SType3 LONG DEFAULT 0,
    SType4 LONG DEFAULT 0,
    SType5 LONG DEFAULT 0,
    SType6 LONG DEFAULT 0,
    OHLeft SINGLE DEFAULT 0,
    OHRight SINGLE DEFAULT 0,
    Slope SINGLE DEFAULT 0,  -- inches per foot
    ClearSpan BIT DEFAULT 0,
    Tributary SINGLE DEFAULT 0,  -- a joist's spacing too
    Qty LONG DEFAULT 1,
    UnbracedTop SINGLE DEFAULT 0,  -- inches; 0 is braced all along, -1 at the supports only
    UnbracedBottom SINGLE DEFAULT 0,
    "Desc" TEXT(255) COLLATE NOCASE,
    BearingLocation SHORT DEFAULT 0,
    CheckPerformance BIT DEFAULT 0
);

CREATE TABLE Product (
    ProductID INTEGER PRIMARY KEY AUTOINCREMENT,
    SpanID LONG,
    Series TEXT(50) COLLATE NOCASE,
    Product TEXT(50) COLLATE NOCASE,
    Grade TEXT(50) COLLATE NOCASE,
    Profile TEXT(50) COLLATE NOCASE,
    Depth SINGLE DEFAULT 0,
    MDepth SINGLE DEFAULT 0,
    DepthDesc TEXT(50) COLLATE NOCASE,
    OC SINGLE DEFAULT 0,  -- inches
    Multiple SHORT DEFAULT 1,
    Width SINGLE DEFAULT 0,
    LLDeflection SINGLE DEFAULT 0,
    TLDeflection SINGLE DEFAULT 0,
    SectionType TEXT(50) COLLATE NOCASE,
    MemType TEXT(50) COLLATE NOCASE,
    Glued BIT DEFAULT 0,
    Repetitive BIT DEFAULT 0,
    Vented BIT DEFAULT 0,
    LLDefl SHORT DEFAULT 480,  -- n of the limit L/n
    TLDefl SHORT DEFAULT 240,
    ImpDesignOK BIT DEFAULT 0,
    "Desc" TEXT(255) COLLATE NOCASE,
    HangerNameLeft TEXT(255) COLLATE NOCASE,
    HangerStyleLeft LONG DEFAULT 0,
    HangerSkewLeft LONG DEFAULT 0,
    HangerSlopeLeft LONG DEFAULT 0,
    HeaderTypeLeft LONG DEFAULT 0,
    HeaderSizeLeft LONG DEFAULT 0,
    FlangeOpenLeft LONG DEFAULT 0,
    FlangeSlopedLeft LONG DEFAULT 0,
    FlangeOffsetLeft LONG DEFAULT 0,
    FlangeLengthLeft SINGLE DEFAULT 0,
    HangerNameRight TEXT(255) COLLATE NOCASE,
    HangerStyleRight LONG DEFAULT 0,
    HangerSkewRight LONG DEFAULT 0,
    HangerSlopeRight LONG DEFAULT 0,
    HeaderTypeRight LONG DEFAULT 0,
    HeaderSizeRight LONG DEFAULT 0,
    FlangeOpenRight LONG DEFAULT 0,
    FlangeSlopedRight LONG DEFAULT 0,
    FlangeOffsetRight LONG DEFAULT 0,
    FlangeLengthRight SINGLE DEFAULT 0,
    Sheathing LONG DEFAULT 0,
    Topping LONG DEFAULT 0,
    Bridging LONG DEFAULT 0,
    Ceiling LONG DEFAULT 0
);

CREATE TABLE Loads (
    LoadID INTEGER PRIMARY KEY AUTOINCREMENT,
    SpanID LONG,
    TypeCode TEXT(1) COLLATE NOCASE,  -- U uniform, P point, T tapered
    StLiveLoad SINGLE DEFAULT 0,
    StDeadLoad SINGLE DEFAULT 0,
    EndLiveLoad SINGLE DEFAULT 0,
    EndDeadLoad SINGLE DEFAULT 0,
    StartLoc SINGLE DEFAULT 0,
    EndLoc SINGLE DEFAULT 0,
    Units TEXT(10) COLLATE NOCASE,  -- psf, plf or lb
    LoadDur SHORT DEFAULT 0,
    LoadDurIndex SHORT DEFAULT 0,
    AddOrReplace SHORT DEFAULT 0,  -- 1 stands in place of the application load
    "Desc" TEXT(255) COLLATE NOCASE
);

CREATE TABLE HoleInfo (
    HoleID INTEGER PRIMARY KEY AUTOINCREMENT,
    SpanID LONG,
    Shape TEXT(20) COLLATE NOCASE,  -- Round, Square or Rectangular
    Height SINGLE DEFAULT 0,
    Width SINGLE DEFAULT 0,
    Location SINGLE DEFAULT 0,
    InputSeq SHORT,
    "Desc" TEXT(255) COLLATE NOCASE
);

CREATE TABLE SystemVersion (
    CreatedDate DATETIME,
    ModifiedDate DATETIME,
    Version TEXT(20) COLLATE NOCASE
);
INSERT INTO SystemVersion VALUES ('2025-01-15 00:00:00', '2025-01-15 00:00:00', '7.0.4');

-- Who is changing which rows right now.
CREATE TABLE SYSTEM_LOCK_KEYS (
    KEY_ID INTEGER PRIMARY KEY AUTOINCREMENT,
    LOCK_DATE DATETIME,
    LOCK_NAME TEXT(50) COLLATE NOCASE,
    LOCK_COUNTER LONG
);
CREATE TABLE SYSTEM_LOCKS (
    KEY_ID LONG,
    TABLE_NAME TEXT(50) COLLATE NOCASE,
    TABLE_ID LONG
);

-- A member's rows are found without reading those of all others.
CREATE INDEX SpansOfProject ON Spans (ProjID);
CREATE INDEX SpansOfApplication ON Spans (AppID);
CREATE INDEX ProductOfSpan ON Product (SpanID);
CREATE INDEX LoadsOfSpan ON Loads (SpanID);
CREATE INDEX HolesOfSpan ON HoleInfo (SpanID);

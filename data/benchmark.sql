-- The benchmark store: open-web members as they were put in, without their results. Lengths are in inches,
-- loads in pounds and inches. A load's style and its spacing-sensitive mark have no column, so a load per
-- square inch reads back as one per inch.

CREATE TABLE Members (
    ID INTEGER PRIMARY KEY AUTOINCREMENT,
    LeftOverhangLength DOUBLE NOT NULL,
    MainSpanLength DOUBLE NOT NULL,
    RightOverhangLength DOUBLE NOT NULL,
    MemberTypeID TEXT,
    SupportWidth_Left SINGLE NOT NULL,
    SupportWidth_Right SINGLE NOT NULL,
    SupportMaterial_Left LONG NOT NULL,
    SupportMaterial_Right LONG NOT NULL,
    BearingLocation_Left LONG NOT NULL,
    BearingLocation_Right LONG NOT NULL
);

CREATE TABLE Settings (
    ID INTEGER PRIMARY KEY AUTOINCREMENT,
    MemberID LONG NOT NULL,
    BuildCode LONG NOT NULL,
    DesignMeth LONG NOT NULL,
    "User" LONG NOT NULL,
    MembType LONG NOT NULL,
    CeilingType LONG NOT NULL,
    AllowUnbalancedSnowLoading BIT NOT NULL,
    UseGlueNailedDecking BIT NOT NULL,
    LoadDurationFactorFloor SINGLE NOT NULL,
    LoadDurationFactorSnow SINGLE NOT NULL,
    LoadDurationFactorRoof SINGLE NOT NULL,
    LoadDurationFactorWind SINGLE NOT NULL,
    LoadDurationFactorSeismic SINGLE NOT NULL,
    LoadDurationFactorDead SINGLE NOT NULL,
    RoofSlope DOUBLE NOT NULL,
    MemberSlope DOUBLE NOT NULL,
    DoAlternateDeflectionCheck BIT NOT NULL,
    SheatingPanelID LONG NOT NULL,
    AllowMemberIncrease BIT NOT NULL,
    UserName TEXT,
    UserPhone TEXT,
    ProjectName TEXT,
    ProjectLocation TEXT,
    ProjectNumber TEXT,
    ReleaseNumber TEXT,
    ApplicationType LONG NOT NULL,
    StructuralClass LONG NOT NULL,
    ConcentratedLoadRequirement DOUBLE NOT NULL,
    WetUse BIT NOT NULL,
    WoodReductions DOUBLE NOT NULL,
    Profile LONG NOT NULL
);

CREATE TABLE Loads (
    MemberID LONG NOT NULL,
    IsApplicationLoad BIT NOT NULL,
    TypeOfLoad LONG NOT NULL,
    LoadGroupID LONG NOT NULL,
    StartMagnitudeDead DOUBLE NOT NULL,
    EndMagnitudeDead DOUBLE NOT NULL,
    StartMagnitudeLive DOUBLE NOT NULL,
    EndMagnitudeLive DOUBLE NOT NULL,
    StartLocation DOUBLE NOT NULL,
    EndLocation DOUBLE NOT NULL,
    LiveLoadClassification LONG NOT NULL,
    ReplacesApplicationLoad BIT NOT NULL,
    Comments TEXT
);

CREATE TABLE Products (
    ID INTEGER PRIMARY KEY AUTOINCREMENT,
    MemberID LONG NOT NULL,
    Series LONG NOT NULL,
    LeftEndDepth DOUBLE NOT NULL,
    RightEndDepth DOUBLE NOT NULL,
    TributaryWidth DOUBLE NOT NULL,
    Treatment LONG NOT NULL,
    Plies SHORT NOT NULL,
    Profile LONG NOT NULL,
    RidgeDepth DOUBLE NOT NULL
);

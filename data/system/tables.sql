-- The system database: what the programs look up and nobody enters.

CREATE TABLE LoadCombinations (
    ID LONG PRIMARY KEY,
    [Element ID] LONG NOT NULL,
    Elements TEXT(20) NOT NULL,
    Description TEXT(60) NOT NULL,
    [Use] TEXT(10) NOT NULL,
    [Building Code] TEXT(10) NOT NULL,
    Edition TEXT(4) NOT NULL,
    [Load Duration] SINGLE NOT NULL,
    Dead DOUBLE NOT NULL, Floor DOUBLE NOT NULL, Snow DOUBLE NOT NULL,
    Roof DOUBLE NOT NULL, Wind DOUBLE NOT NULL, Quake DOUBLE NOT NULL,
    Dead_FactorATE DOUBLE NOT NULL DEFAULT 0, Floor_FactorATE DOUBLE NOT NULL DEFAULT 0,
    Snow_FactorATE DOUBLE NOT NULL DEFAULT 0, Roof_FactorATE DOUBLE NOT NULL DEFAULT 0,
    Wind_FactorATE DOUBLE NOT NULL DEFAULT 0, Quake_FactorATE DOUBLE NOT NULL DEFAULT 0
);

-- Filled from the property data when the files are built, and again when a user restores the products.
CREATE TABLE ProductList (
    ProductID INTEGER PRIMARY KEY AUTOINCREMENT,
    BuildingCode TEXT(10), Series TEXT(30), Product TEXT(30), Profile TEXT(10),
    Width SINGLE, FW SINGLE, Depth SINGLE, Grade TEXT(20), NetArea SINGLE,
    MOE SINGLE, EI SINGLE, EIg SINGLE, K SINGLE, VR LONG,
    Fb SINGLE, Fc SINGLE, Ft SINGLE, Fcp SINGLE, Fv SINGLE,
    Rext LONG, Rint LONG, Shear LONG, Moment LONG,
    MemType TEXT(10), PickOrderA LONG, PickOrderB LONG, Weight DOUBLE, WtFactor DOUBLE,
    Inactive BIT NOT NULL DEFAULT 0
);

CREATE TABLE AppClasslist (
    AppClassID LONG PRIMARY KEY,
    AltClassID LONG NOT NULL,
    Description TEXT(60) NOT NULL,
    [Use] TEXT(20) NOT NULL,
    BuildingCode TEXT(10) NOT NULL,
    LiveLoad SINGLE NOT NULL, PartitionLoad SINGLE NOT NULL, SafeLoad SINGLE NOT NULL,
    LoadDuration SINGLE NOT NULL, LoadDurationIndex SHORT NOT NULL,
    UseType SHORT NOT NULL,
    Inactive BIT NOT NULL DEFAULT 0
);

CREATE TABLE HeaderSizes (
    HeaderSizeID LONG PRIMARY KEY,
    HeaderSizeDesc TEXT(40) NOT NULL,
    Width SINGLE NOT NULL, Height SINGLE NOT NULL, Plies SHORT NOT NULL
);
CREATE TABLE HeaderSizeGroups (SizeID LONG NOT NULL, SizeGroup LONG NOT NULL, NotUsed BIT NOT NULL DEFAULT 0);
CREATE TABLE HeaderTypeSizeGroup (HeaderTypeID LONG PRIMARY KEY, SizeGroupID LONG NOT NULL);

CREATE TABLE HoleFactors (
    Product TEXT(30), Depth SINGLE,
    RHoleM DOUBLE, RHoleB DOUBLE, SSHoleM DOUBLE, SSHoleB DOUBLE,
    LSHoleMH DOUBLE, LSHoleMW DOUBLE, LSHoleB DOUBLE,
    LDHoleMH DOUBLE, LDHoleMW DOUBLE, LDHoleMHW DOUBLE, LDHoleB DOUBLE
);

CREATE TABLE System (
    SystemCode TEXT(10) PRIMARY KEY,
    SystemValue1 TEXT(50), SystemValue2 TEXT(50), SystemValue3 TEXT(50), SystemValue4 TEXT(50), SystemValue5 TEXT(50)
);

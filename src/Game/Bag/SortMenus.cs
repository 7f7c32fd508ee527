namespace Game;

public enum ESortOrder { ASC, DESC }

public enum ERorazSortMenu { Index, Level, MaxGrade, CurGrade, Atk, Def, HP, BaseKey, Attribute, Class }

public enum EItemSortMenu { Index, Volume, Material, Consume, Useable, OnlySell }

public enum ECardSortMenu { Index, Grade, Atk, Def, Sup, Special, MAX }

public enum EEggSortMenu { Index, Grade, Name, Volume }

namespace Game;

// The modules that NetManager keeps. Each feature's folder holds the part of its class with the handlers.

public partial class NetLogin() : NetBase(ENetAPI_ID.LOGIN);
public partial class NetCraft() : NetBase(ENetAPI_ID.CRAFT);
public partial class NetShop() : NetBase(ENetAPI_ID.SHOP);
public partial class NetInventory() : NetBase(ENetAPI_ID.INVEN);
public partial class NetAdventure() : NetBase(ENetAPI_ID.ADVENTURE);
public partial class NetAltar() : NetBase(ENetAPI_ID.ALTAR);
public partial class NetMail() : NetBase(ENetAPI_ID.MAIL);
public partial class NetRanking() : NetBase(ENetAPI_ID.RANKING);
public partial class NetMission() : NetBase(ENetAPI_ID.MISSION);
public partial class NetCommunity() : NetBase(ENetAPI_ID.COMMUNITY);
public partial class NetCroudCastle() : NetBase(ENetAPI_ID.CROUD_CASTLE);
public partial class NetPondOfMoon() : NetBase(ENetAPI_ID.POND_MOON);
public partial class NetKingOfBrakka() : NetBase(ENetAPI_ID.BRAKKA_KING);
public partial class NetSummonPlay : NetBase;

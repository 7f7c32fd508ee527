namespace Game;

/// <summary>Handles the replies of monsters, decks and items.</summary>
public class NetInventory() : NetBase(ENetAPI_ID.INVEN);

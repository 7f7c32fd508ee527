namespace Game;

/// <summary>Handles the replies of the card summon.</summary>
public class NetSummonPlay : NetBase;

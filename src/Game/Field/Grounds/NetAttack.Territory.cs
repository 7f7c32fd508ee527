namespace Game;

public partial class NetAttack
{
    void TerritoryHandlers() { }
}

namespace Game;

// What the field hands to a battle for a territory, and what it hears back.
public partial class BrakkaAttackContainer
{
    /// <summary>The guardian tree that is challenged.</summary>
    public long battleTreeSid;
    /// <summary>From the decorations of a private area, and from the territory decks.</summary>
    public CBrakkaKingBuff battleBuffs = new(), battleBrakkaDeckBuffs = new();
    public bool _isBattleWin, isDiriBattleWin;
}

/// <summary>The bonuses of both sides in a battle for a territory: summed values by the name of a buff.</summary>
public sealed class CBrakkaKingBuff
{
    public readonly Dictionary<string, int> decoBuffDict = [], oppDecoBuffDict = [], brakkaDeckBuffDict = [], oppBrakkaDeckBuffDict = [];
}

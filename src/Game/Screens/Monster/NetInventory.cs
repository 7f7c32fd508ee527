namespace Game;

/// <summary>Handles the replies of monsters, decks and items.</summary>
public partial class NetInventory
{
    protected override void Handlers()
    {
        On<CResInvenAddBox>(Answered);
        On<CResInvenResetAllDeck>(Answered);
        On<CResInvenResetDeck>(Answered);
        On<CResInvenUpdateDeck>(Answered);
        On<CResInvenRemoveDeck>(Answered);
        On<CResInvenUpdateDeckSkillOrder>(Answered);
        On<CResInvenToggleLockRoraz>(Answered);
        On<CResInvenReturnRoraz>(Answered);
        On<CResInvenReplayAwakeningRoraz>(Answered);
        On<CResInvenDownAwakeningRoraz>(Answered);
        On<CResInvenUpgradeRorazExpWithItem>(Answered);
        On<CResInvenUpgradeGradeRoraz>(Answered);
        On<CResInvenUpgradeRorazSkill>(Answered);
        On<CResInvenSalesItem>(Answered);
        On<CResInvenUseItem>(Answered);
        On<CResInvenHatchEgg>(Answered);
        On<CResInvenUpdateRorazOptionCard>(Answered);
        On<CResInvenRemoveRorazOptionCard>(Answered);
        On<CResAccountUseBooster>(Answered);
        On<CResInvenMysteryCube>(Answered);
        On<CResSuperMango>(Answered);
    }
}

using Engine;
using Game;

namespace Tests.App;

public sealed class LevelUpTests : ScreenTest
{
    /// <summary>Key of the text "Bananas refilled!".</summary>
    const int BananasRefilled = 149;

    [Fact]
    public void A_level_without_benefits_still_refills_bananas_and_its_message_cannot_be_skipped()
    {
        RealTables.Load();
        var popup = Screens.GetUI<UIPopupLevelUp>()!;
        popup.SetData(beforeLevel: 3, curLevel: 3);
        Frames(100); // the message appears after a second, and stays for at least another one
        popup.OnClickClose();
        Assert.True(popup.IsActivate);
        Assert.Equal(TableManager.GetString(BananasRefilled),
            Assert.Single(popup.Node.GetAllInChildren<LevelUpMessage>()).Node.GetInChildren<Label>()!.Text);
        Frames(64);
        popup.OnClickClose();
        Assert.False(popup.IsActivate);
    }
}

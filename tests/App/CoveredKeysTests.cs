/*
 * Types a, b and c into the nickname popup with the connecting overlay up only for b, and expects
 * "ac": the covered key is dropped, not delivered later.
 */
using Engine;
using Game;

namespace Tests.App;

public sealed class CoveredKeysTests : OnScreen
{
    [Fact]
    public void Keys_do_not_reach_a_page_under_the_overlay()
    {
        var popup = Screens.GetUI<UIPopupNickname>(EUIPage.UIPopupNickname)!;
        popup.SetData(2);
        popup.Show(true);
        Frames();
        var input = Stage.Find<TextInput>()!;
        Keys.Type('a');
        Frames();
        Screens.ShowConnect(true);
        Keys.Type('b');
        Frames();
        Screens.ShowConnect(false);
        Keys.Type('c');
        Frames();
        Assert.Equal("ac", input.Value);
    }
}

using Game;
using Tests.App;
using static Tests.ScriptedServer;

namespace Tests.Territory;

public sealed class MapStartTests : OnScreen
{
    public override void Dispose()
    {
        Session.End();
        base.Dispose();
    }

    [Fact]
    public void When_its_lists_fail_the_map_says_so_goes_on_and_asks_again_for_the_lands()
    {
        string works = Reply("""{"data":{"result":1}}""");
        string fails = Reply("""{"data":{"result":-1}}""");
        RealTables.Load();
        WebAgentTests.Login("session");
        using var server = new ScriptedServer(fails, fails, works, works);
        WebAgent.url = server.Address;

        Array.Fill(GameManagerContainer.Instance.m_nTutorialStep, 100); // past every lesson
        Screens.ChangeScene(eSCENE_TYPE.GOOGLEMAP);
        WebAgentTests.StepUntil(() => server.Requests.Count == 3 && !Screens.IsOpen(EUIPage.UIConnectServer));
        Assert.Contains("king/main_info", server.Requests.Last());
        Assert.True(Screens.IsOpen(EUIPage.UIPopup) && NetManager.Instance.bInitialized);

        Screens.GetUI<UIGoogleMapBottom>()!.OnClickMenuItem(
            (int)UIGoogleMapBottom.EBottomMenuButtons.GoToManagement);
        WebAgentTests.StepUntil(() => Screens.IsOpen(EUIPage.UIPopupBrakkaMsg));
        Assert.Contains("king/king_area_list", server.Requests.Last());
    }
}

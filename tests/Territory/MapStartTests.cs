/*
 * Starts the map scene against a scripted server that refuses the list of lands. The map must
 * still finish loading and show a popup; once the server recovers, a tap on a menu button has to
 * fetch the list again. Tables and login come before the scene, which depends on both.
 */
using Game;
using Tests.App;
using static Tests.ScriptedServer;

namespace Tests.Territory;

public sealed class MapStartTests : ScreenTest
{
    const string AreaList = "king/king_area_list";

    public override void Dispose()
    {
        Session.End();
        base.Dispose();
    }

    [Fact]
    public void If_the_list_of_lands_fails_the_map_says_so_and_requests_it_again_when_needed()
    {
        string success = Reply("""{"data":{"result":1}}""");
        string failure = Reply("""{"data":{"result":-1}}""");
        RealTables.Load();
        WebAgentTests.Login("session");
        // The server's lambda captures this variable, so changing it later changes the answers of
        // the running server.
        bool isBroken = true;
        using var server = new ScriptedServer
        {
            CreateAnswer = request => isBroken && request.Contains(AreaList) ? failure : success,
        };
        WebAgent.url = server.Address;

        Array.Fill(GameManagerContainer.Instance.m_nTutorialStep, 100); // past every lesson
        Screens.ChangeScene(eSCENE_TYPE.GOOGLEMAP);
        WebAgentTests.StepUntil(() => server.Requests.Any(static request => request.Contains("king/main_info"))
            && !Screens.IsOpen(EUIPage.UILoading));
        Assert.True(Screens.IsOpen(EUIPage.UIPopup) && NetManager.Instance.bInitialized);

        isBroken = false;
        Screens.GetUI<UIGoogleMapBottom>()!.OnClickMenuItem(
            (int)UIGoogleMapBottom.EBottomMenuButtons.GoToManagement);
        WebAgentTests.StepUntil(() => Screens.IsOpen(EUIPage.UIPopupBrakkaMsg));
        // One request failed at the start and one followed the tap, so the list is neither polled
        // nor requested twice.
        Assert.Equal(2, server.Requests.Count(static request => request.Contains(AreaList)));
    }
}

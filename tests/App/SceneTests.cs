/*
 * Tests what scenes do with panels, restarts and a missing login. The scenes are added to bare
 * nodes, and the tests then look at the node order, the dialogs on the stage and the current
 * scene.
 */
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;

namespace Tests.App;

public class SceneTests : ScreenTest
{
    sealed class Scene : SceneBase;

    [Fact]
    public void Panels_of_a_scene_are_between_its_pages_and_its_popups()
    {
        var scene = new Node("scene").Add<Scene>();
        scene.InitScene();
        var panel = scene.LoadPanel("UIPopup")!;
        // Sorting by SortingOrder gives the order from back to front, independent of the order in
        // which the children were created.
        var order = Stage
            .Find("GUIRoot(Clone)")!.Children
            .Where(child => child.Get<Panel>() is not null)
            .OrderBy(child => child.Get<Panel>()!.SortingOrder);
        Assert.Equal(["UIPage", "InstantPanelWrapper", "AboveUI", "TopArea"], order.Select(child => child.Name));
        Assert.Same(SceneBase.GetInstantPanel(), panel.Parent);
    }

    [Fact]
    public void A_scene_shows_why_the_game_restarts()
    {
        var scene = new Node("scene").Add<Scene>();
        scene.InitScene();
        scene.InitScene(); // must not lead to a second message
        Handler.Broadcast(new GotoLoading("The server has gone."));
        Frames();
        var box = Assert.Single(Stage.FindAll<Panel_MessageDialog>());
        Assert.Equal("The server has gone.", box.labelMessage.Text);
        box.btnOK!.Get<Button>()!.Click();
        Frames(2);
        // The variable still holds its reference, so the comparison with null is true only because
        // a destroyed component counts as null.
        Assert.Equal((eSCENE_TYPE.LOADING, true), (Screens.m_eCurScene, scene == null));
    }

    [Fact]
    public void The_inventory_cannot_be_opened_without_a_login()
    {
        Session.End();
        new Node("scene").Add<Scene_Storage>();
        Frames();
        Assert.Equal(eSCENE_TYPE.LOADING, Screens.m_eCurScene);
    }
}

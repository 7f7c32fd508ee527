/*
 * Feeds replies about login, lessons and the session into EventManager, without a server, and
 * checks what they change. Receive raises a reply and the tests read the outcome immediately
 * afterwards from the shared DataManager, GameManagerContainer, NetManager and Screens. Lesson
 * builds the reply about the progress of a single lesson.
 */
using GalderEvent;
using Game;

namespace Tests.App;

/// <summary>Tests how the replies about the account are applied.</summary>
public sealed class LoginReplyTests : ScreenTest
{
    /// <summary>A number that no lesson has in messages.</summary>
    const int UnknownLesson = 99;

    static GameManagerContainer Progress => GameManagerContainer.Instance;
    static DataManager Data => DataManager.Instance;

    /// <summary>
    /// Accessing the instance makes sure that NetManager exists before the first reply is raised.
    /// </summary>
    public LoginReplyTests() => _ = NetManager.Instance;

    static void Receive(ResponseEvent reply) => EventManager.Instance.ExcuteEvent(reply);

    static CResTutorial Lesson(int number, int progress) =>
        new() { data = new() { result = eResult.Success, tutorial_type = number, complete_tutorial = progress } };

    [Fact]
    public void A_second_account_inherits_nothing_from_the_first()
    {
        Receive(new CResAccountLogin
        {
            data = new()
            {
                result = eResult.Success, account_name = "One", tutorial_altar = 1,
                evt_tutorial_complete = [new() { tutorial_type = 1 }],
            }
        });
        // This reply mentions neither the altar lesson nor event tutorials. Both must return to
        // zero, so fields that are absent overwrite the values of the first account.
        Receive(new CResAccountLogin { data = new() { result = eResult.Success, account_name = "Two" } });
        Assert.Equal(("Two", 0, 0),
            (Data.GetAccount().strNickname, Progress.m_nTutorialStep[(int)ETutorialType.Altar],
                Progress.m_listEventTutorial.Count));
    }

    [Fact]
    public void A_refused_login_changes_nothing()
    {
        // The flag is set beforehand to show that a refused reply does not reset it. The reply has
        // a name but no success result, so the name must be ignored too.
        NetManager.Instance.bInitialized = true;
        Receive(new CResAccountLogin { data = new() { account_name = "Nobody" } });
        Assert.Equal(("", true), (Data.GetAccount().strNickname, NetManager.Instance.bInitialized));
    }

    /// <summary>
    /// The lessons have to be finished in order, and the scene alternates between TUTORIALBRAKKAGO
    /// and GOOGLEMAP. Once all four are done there is no lesson scene left and the character
    /// selection is open.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, eSCENE_TYPE.TUTORIALBRAKKAGO)]
    [InlineData(1, 0, 0, 0, eSCENE_TYPE.GOOGLEMAP)]
    [InlineData(1, 1, 0, 0, eSCENE_TYPE.TUTORIALBRAKKAGO)]
    [InlineData(1, 1, 1, 0, eSCENE_TYPE.GOOGLEMAP)]
    [InlineData(1, 1, 1, 1, null)]
    public void A_new_player_chooses_a_summoner_after_four_lessons(int first, int second, int third, int fourth, eSCENE_TYPE? lesson)
    {
        Receive(new CResAccountLogin
        {
            data = new()
            {
                result = eResult.AccountNeedToCreateCharacter,
                tutorial_preview_1 = first, tutorial_preview_2 = second, tutorial_preview_3 = third, tutorial_preview_4 = fourth,
            },
        });
        Assert.Equal((lesson, lesson is null),
            (FirstScene.ChoosePreview(Progress), Screens.IsOpen(EUIPage.UICharacterSelect)));
    }

    /// <summary>
    /// The last step differs by lesson: NORMAL ends at 100, MAKING at 3. For NEW_BRAKKA_GO_1 even
    /// step 5 is not the end.
    /// </summary>
    [Theory]
    [InlineData(ReqTutorial.TUTORIAL_TYPE_NORMAL, 99, true)]
    [InlineData(ReqTutorial.TUTORIAL_TYPE_NORMAL, 100, false)]
    [InlineData(ReqTutorial.TUTORIAL_TYPE_MAKING, 2, true)]
    [InlineData(ReqTutorial.TUTORIAL_TYPE_MAKING, 3, false)]
    [InlineData(ReqTutorial.TUTORIAL_TYPE_RENEW, 14, false)]
    [InlineData(ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 5, true)]
    [InlineData(ReqTutorial.TUTORIAL_PREVIEW_4, 1, false)]
    [InlineData(UnknownLesson, 100, true)] // its progress does not end the current lesson
    public void A_lesson_runs_until_its_last_step(int number, int step, bool runs)
    {
        // The flag is set by hand, so the test shows only whether the reply clears it.
        Screens.m_bTutorial = true;
        Receive(Lesson(number, step));
        Assert.Equal(runs, Screens.m_bTutorial);
    }

    [Fact]
    public void The_last_lesson_completes_the_others()
    {
        // The reply names just the last lesson. BrakkaKing_1 was never reported, yet
        // IsCheckTutorial must not return true for it afterwards.
        Receive(Lesson(ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_2, 1));
        Assert.DoesNotContain(ETutorialType.BrakkaKing_1,
            Enum.GetValues<ETutorialType>().Where(Progress.IsCheckTutorial));
    }

    [Fact]
    public void A_lesson_gives_its_reward_whatever_its_number()
    {
        // The real tables are needed because the reward takes its roraz_key from the first row of
        // table_roraz.
        RealTables.Load();
        var lesson = Lesson(UnknownLesson, 1);
        lesson.data.recv_reward = true;
        lesson.data.recv_mailBoxVo = new() { sid = 5, expire_date = "2030-01-01 00:00:00" };
        lesson.data.update_rorazVo = new() { sid = 7, roraz_key = QZO.TBL.table_roraz.Data._list[0]._key };
        Receive(lesson);
        // The two rewards are told apart by their sid: 5 arrives in the mail list, 7 in the
        // inventory.
        Assert.Equal(5, Data.GetMailList().Single().m_nSID);
        Assert.NotNull(Data.GetInvenRoraz(7));
    }

    [Fact]
    public void A_lost_session_leads_back_to_the_title()
    {
        WebAgentTests.Login("session");
        Progress.isLoadingCompleted = true;
        // A session reply without a result counts as a lost session. It must end the login, reset
        // the loading flag and change the scene.
        Receive(new CResSessionCheck());
        Assert.Equal((false, false, eSCENE_TYPE.LOADING),
            (Game.Session.isLogin, Progress.isLoadingCompleted, Screens.GetCurrentScene()));
    }
}

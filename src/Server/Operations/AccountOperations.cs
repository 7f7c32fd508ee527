using System.Text.RegularExpressions;
using Engine;
using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>Logging in, the new account's name and summoner, lessons and attendance.</summary>
static partial class AccountOperations
{
    const int LongestId = 200, LongestName = 12, PremiumEgg = 2001;

    /// <summary>The name that land without an owner bears.</summary>
    [Text] const int Diri = 108032530;

    public static ResAccountLogin Login(Player player, ReqAccountLogin request)
    {
        Refusal.If(request.account_id == "" || request.account_id.Length > LongestId);
        var login = Digest.Of(request.account_id);
        long account = AccountOf(player.World, login);
        var session = player.LogIn(account != 0 ? account : player.World.NewGuest());
        var lastSeen = player.LastSeen;
        if (account == 0) Beginning.Create(player, login);
        else Timeline.Pass(player);
        player.RenewPresents(lastSeen);
        CompleteOlder(player);
        if (player.Read<Battle>().Type != null) player.Own<Battle>().IsBrokenOff = true;

        var profile = player.Profile;
        var before = profile.LastLogin;
        profile.LastLogin = player.Now;
        profile.KnownChanges = new(profile.Changes);
        int Lesson(int type) => profile.Tutorials.GetValueOrDefault(type);
        return new()
        {
            result = profile.Name == "" ? eResult.AccountNeedToCreateCharacter : eResult.Success,
            session = session,
            sid = player.Sid,
            account_id = request.account_id,
            account_name = profile.Name,
            account_create_date = Player.Text(profile.Created),
            account_last_login_date = Player.Text(before),
            avatar_key = Math.Max(profile.Avatar, 1),
            account_level = profile.Level,
            account_exp_value = profile.Exp,
            account_exp_next_value = TableManager.GetAccountLevel(profile.Level)?._next_exp ?? 0,
            tutorial_preview_1 = Lesson(ReqTutorial.TUTORIAL_PREVIEW_1),
            tutorial_preview_2 = Lesson(ReqTutorial.TUTORIAL_PREVIEW_2),
            tutorial_preview_3 = Lesson(ReqTutorial.TUTORIAL_PREVIEW_3),
            tutorial_preview_4 = Lesson(ReqTutorial.TUTORIAL_PREVIEW_4),
            tutorial_normal = Lesson(ReqTutorial.TUTORIAL_TYPE_NORMAL),
            tutorial_altar = Lesson(ReqTutorial.TUTORIAL_TYPE_ALTAR),
            tutorial_making = Lesson(ReqTutorial.TUTORIAL_TYPE_MAKING),
            tutorial_attack = Lesson(ReqTutorial.TUTORIAL_TYPE_ATTACK),
            tutorial_renew = Lesson(ReqTutorial.TUTORIAL_TYPE_RENEW),
            tutorial_new_renew = Lesson(ReqTutorial.TUTORIAL_TYPE_NEW_RENEW),
            tutorial_king_1 = Lesson(ReqTutorial.TUTORIAL_TYPE_KING_1),
            tutorial_king_2 = Lesson(ReqTutorial.TUTORIAL_TYPE_KING_2),
            tutorial_king_3 = Lesson(ReqTutorial.TUTORIAL_TYPE_KING_3),
            tutorial_new_brakka_go_1 = Lesson(ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_1),
            tutorial_new_brakka_go_2 = Lesson(ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_2),
            tutorial_how_to_brakka = Lesson(ReqTutorial.TUTORIAL_TYPE_HOW_TO_BRAKKA),
            evt_tutorial_complete = [.. profile.EventTutorials.Select(type =>
                new AccountEvtTutorialCompVO { account_sid = player.Sid, tutorial_type = type })],
        };
    }

    /// <summary>Gives accounts of earlier versions what those did not: a seed for a hill, and marks in the book.</summary>
    static void CompleteOlder(Player player)
    {
        Road.SendSeedForHill(player);
        foreach (var monster in player.Read<Monsters>().List) player.Collect(monster.roraz_key, monster.awakening);
    }

    /// <summary>The account that logs in by this id; 0 when there is none yet.</summary>
    static long AccountOf(World world, string login) =>
        Signpost.AccountOf(world, login) is > 0 and var account
            ? account
            : world.Guests.FirstOrDefault(guest => world.Read<Profile>(guest).Login == login);

    /// <summary>Lets the player log in by another id from now on.</summary>
    public static ResConnectAccount Connect(Player player, ReqConnectAccount request)
    {
        Refusal.If(request.account_id == "" || request.account_id.Length > LongestId);
        var login = Digest.Of(request.account_id);
        long owner = AccountOf(player.World, login);
        Refusal.If(owner != 0 && owner != player.Sid);
        player.World.Edit<Signpost>(Signpost.Of(player.Profile.Login)).Account = 0;
        player.World.Edit<Signpost>(Signpost.Of(player.Profile.Login = login)).Account = player.Sid;
        return new();
    }

    [ForNameless]
    public static ResSessionCheck CheckSession(Player player, ReqSessionCheck request) => new();

    [ForNameless]
    public static ResAccountLogout Logout(Player player, ReqAccountLogout request)
    {
        player.LogOut();
        return new();
    }

    [ForNameless]
    public static ResAccountCheckNickName CheckName(Player player, ReqAccountCheckNickName request)
    {
        CheckName(player, request.nick_name);
        return new();
    }

    [ForNameless]
    public static ResAccountUpdateCharacterInfo CreateCharacter(Player player, ReqAccountUpdateCharacterInfo request)
    {
        Refusal.If(player.Profile.Name != "" || table_character.Data.GetItem(request.character_key) == null);
        CheckName(player, request.nick_name);
        Beginning.Name(player, request.nick_name, request.character_key);
        return new();
    }

    public static ResAccountChangeCharacter ChangeCharacter(Player player, ReqAccountChangeCharacter request)
    {
        Refusal.If(table_character.Data.GetItem(request.character_key) == null);
        player.Profile.Avatar = request.character_key;
        return new();
    }

    // a desktop gets no messages while the game is closed, so there is nothing to keep of these two
    public static ResAccountPushAlarm SetAlarm(Player player, ReqAccountPushAlarm request) => new();
    public static ResAccountPushToken SetToken(Player player, ReqAccountPushToken request) => new();

    static void CheckName(Player player, string name)
    {
        Refusal.If(!IsFitName(name, LongestName), eResult.NicknameBan);
        Refusal.If(player.Called(name) != null || Rival.IsText(Diri, name), eResult.NicknameDuplication);
    }

    internal static bool IsFitName(string name, int longest) => name != "" && name.Length <= longest && !Foreign().IsMatch(name)
        && !Table_Ban.Data._list.Exists(row => name.Contains(row._van_name, StringComparison.OrdinalIgnoreCase));

    [GeneratedRegex("[^a-zA-Z0-9가-힣]")]
    private static partial Regex Foreign();

    [ForNameless]
    public static ResTutorial SetTutorial(Player player, ReqTutorial request)
    {
        var lessons = player.Profile.Tutorials;
        Refusal.If(!lessons.ContainsKey(request.tutorial_type) || request.complete_tutorial < 0);
        bool isNew = Road.Reach(player, request.tutorial_type, request.complete_tutorial);
        return new()
        {
            tutorial_type = request.tutorial_type, complete_tutorial = lessons[request.tutorial_type],
            update_rorazVo = isNew ? Road.FriendOf(player, request.tutorial_type, request.complete_tutorial) : null,
        };
    }

    /// <summary>The lesson about eggs gives its creatures, once, to whoever has come so far.</summary>
    public static ResEventTutorial FinishEventTutorial(Player player, ReqEventTutorial request)
    {
        Refusal.If(request.tutorial_type != ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5
            || player.Profile.EventTutorials.Contains(request.tutorial_type)
            || !player.Read<AdventureOperations.Journey>().Stages.Exists(static record => record.stage_key == Tracks.ShopStage));
        player.Profile.EventTutorials.Add(request.tutorial_type);
        var reward = new ResReward();
        for (int eggs = 0; eggs < 5; eggs++) player.Reward(PremiumEgg, reward);
        return new() { tutorial_type = request.tutorial_type, resReward = reward };
    }

    /// <summary>
    /// The events of the week, and the shop's packages, which never end. Their banners lie with the content.
    /// </summary>
    public static ResEventList Events(Player player, ReqEventList request) => new()
    {
        event_list = [.. table_shop.Data._list.Where(offer => offer._sell_type == CShopItemData.Package).Select(offer => new EventVO
        {
            id = offer._key,
            event_type = EventVO.EVENT_TYPE_SHOP_PACKAGE,
            date_always = true,
            event_value_int = offer._key,
            event_value_string = $"banners/{offer._image}_banner.png",
        }), .. LiveEvents.All(player.Now)],
    };

    /// <summary>The day's present comes by mail, once a day. After its last day a calendar begins anew or gives way to the next.</summary>
    public static ResAttend Attend(Player player, ReqAttend request)
    {
        var attendance = player.Own<Attendance>();
        bool first = player.IsOver(attendance.Date);
        if (first)
        {
            attendance.Calendar = Math.Max(attendance.Calendar, 1);
            attendance.Day++;
            if (attendance.Day > Days(attendance.Calendar))
            {
                // what follows the first week goes on where that has ended, so its great present comes with the 28th day
                bool repeats = table_attend.Data.GetItem(attendance.Calendar)?._repeat_type == 1;
                if (!repeats) attendance.Calendar++;
                if (repeats || attendance.Day > Days(attendance.Calendar)) attendance.Day = 1;
            }
            attendance.Date = player.Today;
            player.SendReward(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_ATTEND, RewardOf(attendance));
        }
        return new() { recv_reward = first, attend_key = attendance.Calendar, attend_recv_index = attendance.Day };

        static int Days(int calendar) => table_attend.Data.GetItem(calendar)?._day_scope ?? 0;
    }

    [Stored("attendance")]
    sealed class Attendance
    {
        public int Calendar, Day;
        public DateTime Date;
    }

    static int RewardOf(Attendance attendance) =>
        table_attend.Data.GetItem(attendance.Calendar)?.Rewards()[attendance.Day - 1] ?? throw new Refusal(eResult.TableError);
}

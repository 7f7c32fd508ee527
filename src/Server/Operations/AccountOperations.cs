/*
 * Finds or creates the account behind an id and handles what surrounds play: names, summoners,
 * lessons, events and daily attendance. Login and Connect turn the id into a digest and look it up
 * through AccountOf, which asks the AccountIndex first and then searches the guests' profiles. A
 * new account gets a session at once, but its empty name makes Login answer that a character is
 * needed, which CreateCharacter then supplies. Lessons and names are kept in the player's profile,
 * attendance in a stored record of its own. A request that breaks a rule ends in a
 * RefusedException instead of a reply.
 */
using System.Text.RegularExpressions;
using Engine;
using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>Logging in, the new account's name and summoner, lessons and attendance.</summary>
static partial class AccountOperations
{
    const int MaxIdLength = 200, MaxNameLength = 12;

    /// <summary>The row of the reward table for a premium egg, and how many of these eggs a lesson hatches.</summary>
    const int PremiumEgg = 2001, LessonEggs = 5;

    /// <summary>The name that is shown for land without an owner.</summary>
    [Text] const int Diri = 108032530;

    public static ResAccountLogin Login(Player player, ReqAccountLogin request)
    {
        RefusedException.ThrowIf(request.account_id == "" || request.account_id.Length > MaxIdLength);
        var login = Digest.Of(request.account_id);
        // 0 means that neither the index nor a guest's profile knows this login. The player is
        // then logged in as a new guest, and NewAccount.Create gets the digest below.
        long account = AccountOf(player.World, login);
        var session = player.LogIn(account != 0 ? account : player.World.NewGuest());
        // Taken before the account is created or caught up, because ExtendAttachments further down
        // needs the time of the previous visit.
        var lastSeen = player.LastSeen;
        if (account == 0) NewAccount.Create(player, login);
        else Timeline.CatchUp(player);
        player.ExtendAttachments(lastSeen);
        // This runs at each login, not once per version, so whatever is added to UpgradeAccount
        // must bear being repeated.
        UpgradeAccount(player);
        // A battle that is still open at login was cut short when the game closed. The mark lets
        // later code tell it from one that is still being fought.
        if (player.Read<Battle>().Type != null) player.Edit<Battle>().IsBrokenOff = true;

        var profile = player.Profile;
        // Kept before the next line overwrites it, since the reply reports the login before this
        // one.
        var previousLogin = profile.LastLogin;
        profile.LastLogin = player.Now;
        profile.KnownChanges = new(profile.Changes);
        // A lesson type that the profile doesn't hold is reported as 0.
        int Lesson(int type) => profile.Tutorials.GetValueOrDefault(type);
        // The session and sid are filled in even when the name is empty and the result asks for a
        // character, so the client can go on to create one.
        return new()
        {
            result = profile.Name == "" ? eResult.AccountNeedToCreateCharacter : eResult.Success,
            session = session,
            sid = player.Sid,
            account_id = request.account_id,
            account_name = profile.Name,
            account_create_date = Player.FormatTime(profile.Created),
            account_last_login_date = Player.FormatTime(previousLogin),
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

    /// <summary>Gives accounts of earlier versions what they lack: a seed for a hill, and book entries.</summary>
    static void UpgradeAccount(Player player)
    {
        LessonProgress.SendSeedForHill(player);
        foreach (var monster in player.Read<Monsters>().List) player.AddToBook(monster.roraz_key, monster.awakening);
    }

    /// <summary>Returns the sid of the account with this login; 0 if there is none yet.</summary>
    static long AccountOf(World world, string login) =>
        AccountIndex.AccountOf(world, login) is > 0 and var account
            ? account
            : world.Guests.FirstOrDefault(guest => world.Read<Profile>(guest).Login == login);

    /// <summary>Changes the id with which the player logs in.</summary>
    public static ResConnectAccount Connect(Player player, ReqConnectAccount request)
    {
        RefusedException.ThrowIf(request.account_id == "" || request.account_id.Length > MaxIdLength);
        var login = Digest.Of(request.account_id);
        long owner = AccountOf(player.World, login);
        // An id that belongs to another account is refused, while the player's own present id
        // passes.
        RefusedException.ThrowIf(owner != 0 && owner != player.Sid);
        // The old entry is found through Profile.Login, so it must be released before that
        // changes. AccountOf takes 0 for no entry. Releasing comes before claiming: if the new id
        // equals the old one, both lines touch the same entry, and the reverse order would leave
        // it at 0.
        player.World.Edit<AccountIndex>(AccountIndex.KeyOf(player.Profile.Login)).Account = 0;
        player.World.Edit<AccountIndex>(AccountIndex.KeyOf(login)).Account = player.Sid;
        player.Profile.Login = login;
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

    /// <summary>
    /// Lets the client try a name without reserving it: an empty reply means that it is free now,
    /// and a refusal carries the reason.
    /// </summary>
    [ForNameless]
    public static ResAccountCheckNickName CheckName(Player player, ReqAccountCheckNickName request)
    {
        CheckName(player, request.nick_name);
        return new();
    }

    [ForNameless]
    public static ResAccountUpdateCharacterInfo CreateCharacter(Player player, ReqAccountUpdateCharacterInfo request)
    {
        // Works only while the account has no name, so a character can't be created twice. The key
        // must have a row in table_character.
        RefusedException.ThrowIf(player.Profile.Name != ""
            || table_character.Data.GetItem(request.character_key) == null);
        // Checked again here, because an earlier CheckName request reserves nothing and another
        // player may have taken the name since.
        CheckName(player, request.nick_name);
        NewAccount.GiveName(player, request.nick_name, request.character_key);
        return new();
    }

    public static ResAccountChangeCharacter ChangeCharacter(Player player, ReqAccountChangeCharacter request)
    {
        RefusedException.ThrowIf(table_character.Data.GetItem(request.character_key) == null);
        player.Profile.Avatar = request.character_key;
        return new();
    }

    // a desktop game gets no push messages, so these two have nothing to store
    public static ResAccountPushAlarm SetAlarm(Player player, ReqAccountPushAlarm request) => new();
    public static ResAccountPushToken SetToken(Player player, ReqAccountPushToken request) => new();

    /// <summary>
    /// Throws instead of returning a result. NicknameBan stands for a malformed or banned name,
    /// NicknameDuplication for one that a player has or that is shown for land without an owner.
    /// </summary>
    static void CheckName(Player player, string name)
    {
        RefusedException.ThrowIf(!IsValidName(name, MaxNameLength), eResult.NicknameBan);
        RefusedException.ThrowIf(player.FindByName(name) != null || Rival.IsText(Diri, name),
            eResult.NicknameDuplication);
    }

    /// <summary>
    /// A banned word counts anywhere in the name and in upper or lower case, so a longer name that
    /// merely contains one is refused too.
    /// </summary>
    internal static bool IsValidName(string name, int maxLength) =>
        name != "" && name.Length <= maxLength && !InvalidCharacters().IsMatch(name)
        && !Table_Ban.Data._list.Exists(row => name.Contains(row._van_name, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// Matches a single character that is not a Latin letter, a digit or a whole Hangul syllable,
    /// so one match makes the name invalid. Spaces and punctuation are therefore ruled out.
    /// </summary>
    [GeneratedRegex("[^a-zA-Z0-9가-힣]")]
    private static partial Regex InvalidCharacters();

    [ForNameless]
    public static ResTutorial SetTutorial(Player player, ReqTutorial request)
    {
        var lessons = player.Profile.Tutorials;
        // Only types that the profile already holds are accepted, so a request can't add new ones.
        RefusedException.ThrowIf(!lessons.ContainsKey(request.tutorial_type) || request.complete_tutorial < 0);
        bool isNew = LessonProgress.ReportProgress(player, request.tutorial_type, request.complete_tutorial);
        // The progress is read back from the profile after the report, so the client gets the
        // stored value and not its own number. A monster is looked up only if the report was new.
        return new()
        {
            tutorial_type = request.tutorial_type, complete_tutorial = lessons[request.tutorial_type],
            update_rorazVo = isNew
                ? LessonProgress.FindJoinedMonster(player, request.tutorial_type, request.complete_tutorial)
                : null,
        };
    }

    /// <summary>Gives the monsters of the lesson about eggs, only once and not before its stage is cleared.</summary>
    public static ResEventTutorial FinishEventTutorial(Player player, ReqEventTutorial request)
    {
        // The lesson's stage counts as cleared when the journey has a record for it.
        RefusedException.ThrowIf(request.tutorial_type != ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5
            || player.Profile.EventTutorials.Contains(request.tutorial_type)
            || !player.Read<AdventureOperations.Journey>().Stages.Exists(static record => record.stage_key == LessonPlans.ShopStage));
        player.Profile.EventTutorials.Add(request.tutorial_type);
        var reward = new ResReward();
        // The same reward object goes into all five calls, so that one reply can show the result
        // of all the eggs.
        for (int egg = 0; egg < LessonEggs; egg++) player.GiveReward(PremiumEgg, reward);
        return new() { tutorial_type = request.tutorial_type, resReward = reward };
    }

    /// <summary>Returns the weekly events, and the shop's packages, which never end.</summary>
    public static ResEventList Events(Player player, ReqEventList request) => new()
    {
        event_list = [.. table_shop.Data._list.Where(offer => offer._sell_type == CShopItemData.SellTypePackage).Select(offer => new EventVO
        {
            id = offer._key,
            event_type = EventVO.EVENT_TYPE_SHOP_PACKAGE,
            date_always = true,
            event_value_int = offer._key,
            event_value_string = $"banners/{offer._image}_banner.png",
        }), .. LiveEvents.All(player.Now)],
    };

    /// <summary>
    /// Mails the reward for logging in, once a day. After its last day, a calendar starts again or is followed by the
    /// next one.
    /// </summary>
    public static ResAttend Attend(Player player, ReqAttend request)
    {
        var attendance = player.Edit<Attendance>();
        // Date is the day of the last reward. A second request on that day skips the block and
        // gets the same calendar and day back, without mail.
        bool isFirst = player.IsOver(attendance.Date);
        if (isFirst)
        {
            // A fresh record has calendar 0, and calendars count from 1.
            attendance.Calendar = Math.Max(attendance.Calendar, 1);
            attendance.Day++;
            if (attendance.Day > Days(attendance.Calendar))
            {
                // the next calendar goes on with the following day, so that its big reward comes on day 28
                bool repeats = table_attend.Data.GetItem(attendance.Calendar)?._repeat_type == 1;
                if (!repeats) attendance.Calendar++;
                // Say calendar 1 has 7 days and Day has become 8. If it repeats, Day returns to 1.
                // If not, calendar 2 takes over and Day stays 8, provided that calendar 2 has at
                // least 8 days; otherwise it starts at 1.
                if (repeats || attendance.Day > Days(attendance.Calendar)) attendance.Day = 1;
            }
            attendance.Date = player.Today;
            player.SendReward(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_ATTEND, RewardOf(attendance));
        }
        return new() { recv_reward = isFirst, attend_key = attendance.Calendar, attend_recv_index = attendance.Day };

        // A calendar without a row counts as having 0 days.
        static int Days(int calendar) => table_attend.Data.GetItem(calendar)?._day_scope ?? 0;
    }

    [Stored("attendance")]
    sealed class Attendance
    {
        /// <summary>
        /// The calendar's key in table_attend, and the day last rewarded in it, counted from 1.
        /// Both are 0 before the first reward.
        /// </summary>
        public int Calendar, Day;
        public DateTime Date;
    }

    /// <summary>
    /// Day counts from 1 and the rewards from index 0, so day 1 takes the first. Attend must have
    /// brought Day into the calendar's range before this call.
    /// </summary>
    static int RewardOf(Attendance attendance) =>
        table_attend.Data.GetItem(attendance.Calendar)?.Rewards()[attendance.Day - 1] ?? throw new RefusedException(eResult.TableError);
}

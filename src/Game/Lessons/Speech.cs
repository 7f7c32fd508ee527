using System.Numerics;
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The lines of a dialogue, with those who take part in it. Who is silent is dimmed and has no name.</summary>
public class Speech : Component
{
    [Text] const int Vez = 3002, Ravarude = 3004, Dorud = 81259, Diri = 108032530;
    [Text] const int Derov = 81301, MahaChief = 81298, Henchman = 81299, LittleMaha = 81300;

    /// <summary>After this line the first battle begins.</summary>
    [KeyOf<table_dialog>] const int CallToArms = 2703;

    const float Low = -802, High = -55, Highest = 560, Clearance = 240, Heads = -260, NamePlate = 30;
    static readonly Vector2 halfBox = new(510, 165);
    /// <summary>
    /// Of the speakers on the screen, without the air around them: half their width, and how high they stand over the
    /// box.
    /// </summary>
    const float HalfWidth = 210, Height = 560;

    sealed record Talker(int Speaking, int Silent, int Name, string Model);

    static readonly Talker[] talkers =
    [
        new(1, 3, Vez, "vez"), new(2, 4, Ravarude, "ravarude"), new(5, 7, Dorud, "dorud"), new(6, 8, Diri, "diri"),
        new(9, 10, Derov, "derov"), new(11, 12, MahaChief, "maha_horns"), new(13, 14, Henchman, "henchman"),
        new(15, 16, LittleMaha, "maha_fins"),
    ];

    /// <summary>Who takes the part of a friend whom the player has chosen to be.</summary>
    static readonly Dictionary<string, string> standIns = new() { ["vez"] = "gabi", ["ravarude"] = "kai", ["gabi"] = "vez" };

    /// <summary>A talker's code is so much higher for each mood.</summary>
    const int MoodStep = 32;
    /// <summary>By which the models with those faces are named; without one the face is as always.</summary>
    static readonly string[] moods = ["", "happy", "cross", "startled", "sly", "sad"];

    /// <summary>Where who speaks can be seen: on his side, on the other, or only with his head in the box.</summary>
    enum Seat { Own, Other, Box }

    /// <summary>Left and right.</summary>
    [Linked] Picture[] m_texTalker = [];
    [Linked] Label[] m_txtName = [];
    [Linked] Picture head = null!;
    [Linked] Label m_txtMsg = null!;
    [Linked] Node m_BtnNext = null!, m_SpecialBtnNext = null!, m_goFirework = null!;
    [Linked] Motion m_Hop = null!;

    int m_nCurTableKey;
    Seat seat;
    Vector3[] homes = [];
    Vector3 wordsHome;
    Vector2 wordsSize;

    bool IsCallToArms => m_nCurTableKey == CallToArms;

    /// <summary>A tap anywhere brings the next line, or ends it.</summary>
    public bool GoesOn => m_BtnNext.Active || m_SpecialBtnNext.Active;
    public bool IsAtLastLine => TableManager.GetTutorial(m_nCurTableKey + 1) is null;

    // ---- codes

    static Talker? Find(int code) => Array.Find(talkers, one => one.Speaking == code % MoodStep || one.Silent == code % MoodStep);
    static bool Speaks(int code) => Find(code)?.Speaking == code % MoodStep;

    /// <summary>The code for a talker in a mood; who is silent has none.</summary>
    public static int InMood(int code, string mood) => Speaks(code) ? code + MoodStep * Array.IndexOf(moods, mood) : code;

    /// <summary>The model that is shown for a code, and whose face it changes.</summary>
    public static (string Model, string Calm, string Mood) ModelOf(int code, bool standsIn = false)
    {
        var calm = Find(code)?.Model ?? "";
        var mood = moods[code / MoodStep];
        if (standsIn) calm = standIns.GetValueOrDefault(calm, calm);
        return (mood == "" ? calm : $"{calm}_{mood}", calm, mood);
    }

    /// <summary>Nobody talks to themselves.</summary>
    static bool IsPlayer(string model) => model == CommonUtil.GetModel(DataManager.Instance.GetAccount().ePlayerType);

    /// <summary>Who plays a friend.</summary>
    public static string Cast(string friend) => IsPlayer(friend) ? standIns.GetValueOrDefault(friend, friend) : friend;

    static (string Model, string Calm, string Mood) Shown(int code) => ModelOf(code, IsPlayer(Find(code)!.Model));

    // ---- lines

    protected override void OnCreate()
    {
        homes = [.. m_texTalker.Select(static one => one.Node.LocalPosition)];
        wordsHome = m_txtMsg.Node.LocalPosition;
        wordsSize = m_txtMsg.Size;
    }

    /// <param name="key">0 ends it.</param>
    public void Begin(int key)
    {
        m_nCurTableKey = key;
        seat = Seat.Own;
        Node.SetActive(key != 0);
        if (key == 0) return;
        if (TableManager.GetTutorial(key) is null) Journal.Error($"no dialogue begins at {key}");
        SetText(isNew: true);
    }

    /// <summary>False after the last line.</summary>
    public bool Next()
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.snd_ui_btn);
        if (IsAtLastLine) return false;
        m_nCurTableKey++;
        SetText(isNew: true);
        return true;
    }

    /// <summary>Keeps clear of what is to be tapped and of what the words are about.</summary>
    internal void Stand(Spot? spot, Spot? subject, bool goesOn)
    {
        if (!Node.Active) return;
        m_BtnNext.SetActive(goesOn && !IsCallToArms);
        m_SpecialBtnNext.SetActive(goesOn && IsCallToArms);
        float y = spot is { Bottom: < Heads } low ? Math.Max(High, low.Top + Clearance) : Low;
        if (subject is { } about && about.Meets(new(0, y), halfBox))
            y = spot is { } target && about.Bottom - 2 * halfBox.Y > target.Top
                ? about.Bottom - halfBox.Y - NamePlate
                : Highest;
        Node.LocalPosition = new(0, y, 0);
        var free = IsFree(Seat.Own) ? Seat.Own : IsFree(Seat.Other) ? Seat.Other : Seat.Box;
        if (free <= seat) return; // who has made room does not come back before the next step: what was covered may move about
        seat = free;
        SetText(isNew: false);

        bool IsFree(Seat tried)
        {
            if (y + 100 + Height > Camera.ScreenHeight / 2) return false; // his head would be above the screen
            if (TableManager.GetTutorial(m_nCurTableKey) is not { } line) return true;
            for (int side = 0; side < 2; side++)
            {
                if ((side == 0 ? line._left : line._right) == 0) continue;
                var middle = new Vector2(homes[tried == Seat.Own ? side : 1 - side].X, y + 100 + Height / 2);
                if (spot?.Meets(middle, new(HalfWidth, Height / 2)) == true
                    || subject?.Meets(middle, new(HalfWidth, Height / 2)) == true)
                {
                    return false;
                }
            }
            return true;
        }
    }

    void SetText(bool isNew)
    {
        if (TableManager.GetTutorial(m_nCurTableKey) is not { } line) return;
        bool isInBox = seat == Seat.Box;
        // the head in the box is on the left, and so is its name
        bool isCrossed = seat == Seat.Other || isInBox && !Speaks(line._left);
        SetTalker(isCrossed ? 1 : 0, line._left, isNew);
        SetTalker(isCrossed ? 0 : 1, line._right, isNew);
        head.Node.SetActive(isInBox);
        int speaker = Speaks(line._left) ? line._left : line._right;
        if (isInBox) head.Image = CommonUtil.PortraitFolder + Shown(speaker).Model;
        float room = isInBox ? head.Width : 0;
        m_txtMsg.Node.LocalPosition = wordsHome + new Vector3(room / 2, 0, 0);
        m_txtMsg.Size = wordsSize - new Vector2(room, 0);
        if (!isNew) return;
        m_txtMsg.Text = CommonUtil.Format(line._string, DataManager.Instance.GetAccount().strNickname);
        m_goFirework.DestroyChildren();
        if (line._firecracker == 1) ResourceManager.LoadEffectPrefab("ef_ui_014_1")?.Instantiate(m_goFirework).SetLayer(Node.Layer);
        m_Hop.Play();
    }

    void SetTalker(int side, int code, bool isNew)
    {
        var talker = Find(code);
        var picture = m_texTalker[side];
        bool speaks = Speaks(code);
        picture.Node.SetActive(talker is not null && seat != Seat.Box);
        m_txtName[side].Node.Parent!.SetActive(speaks);
        if (talker is null) return;
        var (model, calm, mood) = Shown(code);
        picture.Image = CommonUtil.FigureFolder + model;
        picture.Colour = speaks ? Colour.White : new(128, 128, 153);
        m_txtName[side].Text = TableManager.GetString(calm == talker.Model
            ? talker.Name
            : table_character.Data._list.Find(one => one._model == calm)!._name_key);
        if (isNew) Move(picture.Node, homes[side], mood);
    }

    static void Move(Node node, Vector3 home, string mood)
    {
        Tween.Stop(node);
        node.LocalPosition = home;
        if (mood == "happy") Antics.Hop(node, home);
        if (mood == "startled") Antics.Hop(node, home, height: 60, times: 1, seconds: 0.24f);
        if (mood == "cross") Antics.Shake(node, home);
        if (mood == "sad") Tween.Move(node, home - new Vector3(0, 26, 0), 0.5f).InRealTime();
    }
}

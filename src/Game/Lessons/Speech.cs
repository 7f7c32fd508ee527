using System.Numerics;
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Shows the lines of a dialogue and its characters. Silent ones are dimmed and have no name.</summary>
public class Speech : Component
{
    [Text] const int Vez = 3002, Ravarude = 3004, Dorud = 81259, Diri = 108032530;
    [Text] const int Derov = 81301, MahaChief = 81298, Henchman = 81299, LittleMaha = 81300;

    /// <summary>The line after which the first battle begins.</summary>
    [KeyOf<table_dialog>] const int CallToArms = 2703;

    const float DefaultY = -802, MinRaisedY = -55, TopY = 560, Clearance = 240,
        LowTargetY = -260, NamePlateHeight = 30;
    static readonly Vector2 halfBoxSize = new(510, 165);
    /// <summary>Half the width of a character, and their height above the text box, without empty space.</summary>
    const float HalfWidth = 210, Height = 560;
    /// <summary>Where a character begins, above the middle of the text box.</summary>
    const float BottomOffset = 100;

    /// <summary>A character, with its codes in the table of dialogues: while speaking, and while silent.</summary>
    sealed record Talker(int Speaking, int Silent, int Name, string Model);

    static readonly Talker[] talkers =
    [
        new(1, 3, Vez, "vez"), new(2, 4, Ravarude, "ravarude"), new(5, 7, Dorud, "dorud"), new(6, 8, Diri, "diri"),
        new(9, 10, Derov, "derov"), new(11, 12, MahaChief, "maha_horns"), new(13, 14, Henchman, "henchman"),
        new(15, 16, LittleMaha, "maha_fins"),
    ];

    /// <summary>The characters who replace those that the player has chosen as their own.</summary>
    static readonly Dictionary<string, string> standIns =
        new() { ["vez"] = "gabi", ["ravarude"] = "kai", ["gabi"] = "vez" };

    /// <summary>The code of a character increases by this for each mood.</summary>
    const int MoodStep = 32;
    /// <summary>The suffixes of the models with these expressions. The first is the normal face.</summary>
    static readonly string[] moods = ["", "happy", "cross", "startled", "sly", "sad"];

    /// <summary>
    /// Where the characters are shown: on their own sides, on swapped sides, or only the speaker's head in the text
    /// box.
    /// </summary>
    enum Placement { Own, Other, Box }

    /// <summary>The characters on the left and on the right.</summary>
    [Linked] Picture[] m_texTalker = [];
    [Linked] Label[] m_txtName = [];
    [Linked] Picture head = null!;
    [Linked] Label m_txtMsg = null!;
    [Linked] Node m_BtnNext = null!, m_SpecialBtnNext = null!, m_goFirework = null!;
    [Linked] Motion m_Hop = null!;

    int m_nCurTableKey;
    Placement placement;
    Vector3[] restPositions = [];
    Vector3 textPosition;
    Vector2 textSize;

    bool IsCallToArms => m_nCurTableKey == CallToArms;

    /// <summary>True if a tap anywhere shows the next line or ends the dialogue.</summary>
    public bool CanContinue => m_BtnNext.Active || m_SpecialBtnNext.Active;
    public bool IsAtLastLine => TableManager.GetTutorial(m_nCurTableKey + 1) is null;

    // ---- codes

    static Talker? Find(int code) =>
        Array.Find(talkers, one => one.Speaking == code % MoodStep || one.Silent == code % MoodStep);
    static bool Speaks(int code) => Find(code)?.Speaking == code % MoodStep;

    /// <summary>Returns the code for a character in a mood. A silent character's code stays the same.</summary>
    public static int InMood(int code, string mood) =>
        Speaks(code) ? code + MoodStep * Array.IndexOf(moods, mood) : code;

    /// <summary>Returns the model for a code, the same character's model with its normal face, and the mood.</summary>
    public static (string Model, string Calm, string Mood) ModelOf(int code, bool standsIn = false)
    {
        var calm = Find(code)?.Model ?? "";
        var mood = moods[code / MoodStep];
        if (standsIn) calm = standIns.GetValueOrDefault(calm, calm);
        return (mood == "" ? calm : $"{calm}_{mood}", calm, mood);
    }

    /// <summary>Whether the player looks like this model. Nobody should talk to themselves.</summary>
    static bool IsPlayer(string model) => model == CommonUtil.GetModel(DataManager.Instance.GetAccount().ePlayerType);

    /// <summary>Returns the model for a character: a replacement if the player looks like the character.</summary>
    public static string ModelToShow(string character) =>
        IsPlayer(character) ? standIns.GetValueOrDefault(character, character) : character;

    /// <summary>Returns the model that this player sees for a code, in the form of <see cref="ModelOf"/>.</summary>
    static (string Model, string Calm, string Mood) VisibleModelOf(int code) =>
        ModelOf(code, IsPlayer(Find(code)!.Model));

    // ---- lines

    protected override void OnCreate()
    {
        restPositions = [.. m_texTalker.Select(static one => one.Node.LocalPosition)];
        textPosition = m_txtMsg.Node.LocalPosition;
        textSize = m_txtMsg.Size;
    }

    /// <param name="key">The key of the first line; 0 ends the dialogue.</param>
    public void Begin(int key)
    {
        m_nCurTableKey = key;
        placement = Placement.Own;
        Node.SetActive(key != 0);
        if (key == 0) return;
        if (TableManager.GetTutorial(key) is null) Logger.Error($"no dialogue begins at {key}");
        SetText(isNew: true);
    }

    /// <summary>Shows the next line. Returns false after the last one.</summary>
    public bool Next()
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.snd_ui_btn);
        if (IsAtLastLine) return false;
        m_nCurTableKey++;
        SetText(isNew: true);
        return true;
    }

    /// <summary>
    /// Places the text box and the characters so that they do not cover the target of a tap or the subject of the
    /// dialogue.
    /// </summary>
    internal void Arrange(Spot? spot, Spot? subject, bool canContinue)
    {
        if (!Node.Active) return;
        m_BtnNext.SetActive(canContinue && !IsCallToArms);
        m_SpecialBtnNext.SetActive(canContinue && IsCallToArms);
        float y = spot is { Bottom: < LowTargetY } low ? Math.Max(MinRaisedY, low.Top + Clearance) : DefaultY;
        if (subject is { } about && about.Overlaps(new(0, y), halfBoxSize))
            y = spot is { } target && about.Bottom - 2 * halfBoxSize.Y > target.Top
                ? about.Bottom - halfBoxSize.Y - NamePlateHeight
                : TopY;
        Node.LocalPosition = new(0, y, 0);
        var newPlacement = HasRoom(Placement.Own)
            ? Placement.Own
            : HasRoom(Placement.Other) ? Placement.Other : Placement.Box;
        // characters who have made room do not return before the next step, because what they covered may be moving
        if (newPlacement <= placement) return;
        placement = newPlacement;
        SetText(isNew: false);

        bool HasRoom(Placement candidate)
        {
            if (y + BottomOffset + Height > Camera.ScreenHeight / 2) return false; // the head would be outside
            if (TableManager.GetTutorial(m_nCurTableKey) is not { } line) return true;
            for (int side = 0; side < 2; side++)
            {
                if ((side == 0 ? line._left : line._right) == 0) continue;
                var restPosition = restPositions[candidate == Placement.Own ? side : 1 - side];
                var middle = new Vector2(restPosition.X, y + BottomOffset + Height / 2);
                if (spot?.Overlaps(middle, new(HalfWidth, Height / 2)) == true
                    || subject?.Overlaps(middle, new(HalfWidth, Height / 2)) == true)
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
        bool isInBox = placement == Placement.Box;
        // the head in the box is on the left, and so is its name
        bool isSwapped = placement == Placement.Other || isInBox && !Speaks(line._left);
        SetTalker(isSwapped ? 1 : 0, line._left, isNew);
        SetTalker(isSwapped ? 0 : 1, line._right, isNew);
        head.Node.SetActive(isInBox);
        int speaker = Speaks(line._left) ? line._left : line._right;
        if (isInBox) head.Image = CommonUtil.PortraitFolder + VisibleModelOf(speaker).Model;
        float headWidth = isInBox ? head.Width : 0;
        m_txtMsg.Node.LocalPosition = textPosition + new Vector3(headWidth / 2, 0, 0);
        m_txtMsg.Size = textSize - new Vector2(headWidth, 0);
        if (!isNew) return;
        m_txtMsg.Text = CommonUtil.Format(line._string, DataManager.Instance.GetAccount().strNickname);
        m_goFirework.DestroyChildren();
        if (line._firecracker == 1)
            ResourceManager.LoadEffectPrefab("ef_ui_014_1")?.Instantiate(m_goFirework).SetLayer(Node.Layer);
        m_Hop.Play();
    }

    void SetTalker(int side, int code, bool isNew)
    {
        var talker = Find(code);
        var picture = m_texTalker[side];
        bool speaks = Speaks(code);
        picture.Node.SetActive(talker is not null && placement != Placement.Box);
        m_txtName[side].Node.Parent!.SetActive(speaks);
        if (talker is null) return;
        var (model, calm, mood) = VisibleModelOf(code);
        picture.Image = CommonUtil.FigureFolder + model;
        picture.Colour = speaks ? Colour.White : new(128, 128, 153);
        m_txtName[side].Text = TableManager.GetString(calm == talker.Model
            ? talker.Name
            : table_character.Data._list.Find(one => one._model == calm)!._name_key);
        if (isNew) Move(picture.Node, restPositions[side], mood);
    }

    static void Move(Node node, Vector3 home, string mood)
    {
        Tween.Stop(node);
        node.LocalPosition = home;
        if (mood == "happy") ShortAnimations.Hop(node, home);
        if (mood == "startled") ShortAnimations.Hop(node, home, height: 60, times: 1, seconds: 0.24f);
        if (mood == "cross") ShortAnimations.Shake(node, home);
        if (mood == "sad") Tween.Move(node, home - new Vector3(0, 26, 0), 0.5f).InRealTime();
    }
}

using Engine;

namespace Game;

/// <summary>The lines of a dialogue, with those who take part in it. Who is silent is dimmed and has no name.</summary>
public class Speech : Component
{
    [Text] const int Vez = 3002, Ravarude = 3004, Dorud = 81259, Diri = 108032530;
    [Text] const int Derov = 81301, MahaChief = 81298, Henchman = 81299, LittleMaha = 81300;

    const float Low = -780, High = -55, Clearance = 240, Heads = -260;

    sealed record Talker(int Speaking, int Silent, int Name, string Model);

    static readonly Talker[] talkers =
    [
        new(1, 3, Vez, "vez"), new(2, 4, Ravarude, "ravarude"), new(5, 7, Dorud, "dorud"), new(6, 8, Diri, "diri"),
        new(9, 10, Derov, "derov"), new(11, 12, MahaChief, "maha_horns"), new(13, 14, Henchman, "henchman"), new(15, 16, LittleMaha, "maha_fins"),
    ];

    /// <summary>Left and right.</summary>
    [Linked] Picture[] m_texTalker = [];
    [Linked] Label[] m_txtName = [];
    [Linked] Label m_txtMsg = null!;
    [Linked] Node m_BtnNext = null!, m_SpecialBtnNext = null!, m_goFirework = null!;
    [Linked] Motion m_Hop = null!;

    int m_nCurTableKey;
    bool m_bMirrored;

    /// <summary>After this line the first battle begins.</summary>
    bool IsCallToArms => m_nCurTableKey == 2703;

    /// <summary>A tap anywhere brings the next line, or ends it.</summary>
    public bool GoesOn => m_BtnNext.Active || m_SpecialBtnNext.Active;
    public bool IsAtLastLine => TableManager.GetTutorial(m_nCurTableKey + 1) is null;

    /// <param name="key">0 ends it.</param>
    public void Begin(int key)
    {
        (m_nCurTableKey, m_bMirrored) = (key, false);
        Node.SetActive(key != 0);
        if (key == 0) return;
        if (TableManager.GetTutorial(key) is null) Journal.Error($"no dialogue begins at {key}");
        SetText(bNew: true);
    }

    /// <summary>False after the last line.</summary>
    public bool Next()
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.snd_ui_btn);
        if (IsAtLastLine) return false;
        m_nCurTableKey++;
        SetText(bNew: true);
        return true;
    }

    /// <summary>Stands where the spot is not.</summary>
    internal void Stand(Spot? spot, bool goesOn)
    {
        if (!Node.Active) return;
        m_BtnNext.SetActive(goesOn && !IsCallToArms);
        m_SpecialBtnNext.SetActive(goesOn && IsCallToArms);
        float y = spot is { Bottom: < Heads } low ? Math.Max(High, low.Top + Clearance) : Low;
        Node.LocalPosition = new(0, y, 0);
        bool mirrored = spot is { Middle.X: < -100 } left && left.Top > y && left.Bottom < y + 700;
        if (mirrored == m_bMirrored) return;
        m_bMirrored = mirrored;
        SetText(bNew: false);
    }

    void SetText(bool bNew)
    {
        if (TableManager.GetTutorial(m_nCurTableKey) is not { } line) return;
        SetTalker(m_bMirrored ? 1 : 0, line._left);
        SetTalker(m_bMirrored ? 0 : 1, line._right);
        if (!bNew) return;
        m_txtMsg.Text = CommonUtil.Format(line._string, DataManager.Instance.GetAccount().strNickname);
        m_goFirework.DestroyChildren();
        if (line._firecracker == 1) ResourceManager.LoadEffectPrefab("ef_ui_014_1")?.Instantiate(m_goFirework).SetLayer(Node.Layer);
        m_Hop.Play();
    }

    void SetTalker(int side, int code)
    {
        var talker = Array.Find(talkers, one => one.Speaking == code || one.Silent == code);
        bool speaks = talker?.Speaking == code;
        m_texTalker[side].Node.SetActive(talker is not null);
        m_txtName[side].Node.Parent!.SetActive(speaks);
        if (talker is null) return;
        m_texTalker[side].Image = CommonUtil.FigureFolder + talker.Model;
        m_texTalker[side].Colour = speaks ? Colour.White : new(128, 128, 153);
        m_txtName[side].Text = TableManager.GetString(talker.Name);
    }
}

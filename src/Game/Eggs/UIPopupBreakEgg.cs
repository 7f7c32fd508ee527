/*
 * Runs the hatching as a chain of steps, with m_nHatched as the shared position in the list. Open
 * stores the monsters and starts IdleEgg, a tap starts BreakEgg, and that ends in ShowRoraz. The
 * next button then returns to IdleEgg, or closes the popup once all have hatched. Skipping jumps
 * straight to the last monster. From then on, the strip of hatched monsters can be used to look at
 * each of them again.
 */
using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// Shows new monsters hatching one by one: the egg waits for a tap, shakes, bursts and reveals them.
/// </summary>
public class UIPopupBreakEgg : UIBase
{
    const float ZoomTime = 1, ShakeTime = 1, BreakTime = 2, FarScale = 0.6f, StripScale = 0.8f;

    // by the highest grade that the monster can reach, starting with 2
    static readonly (string Idle, string Open)[] eggs =
    [
        ("ef_ui_018_Idle", "ef_ui_018_Open"),
        ("ef_ui_019_Idle", "ef_ui_019_Open"),
        ("ef_ui_020_Idle", "ef_ui_020_Open"),
        ("ef_ui_021_Idle", "ef_ui_021_Open"),
        ("ef_ui_022_Idle", "ef_ui_022_Open"),
    ];

    // indexed by EffectLevel()
    static readonly string[] bursts = ["ef_ui_023", "ef_ui_024", "ef_ui_025"];
    static readonly string[] backs = ["ef_ui_egg_back_001", "ef_ui_egg_back_002", "ef_ui_egg_back_003"];
    static readonly GameSound[] fanfares = [GameSound.ef_appear_1, GameSound.ef_appear_2, GameSound.ef_appear_3];

    [Linked] Node m_goNest = null!, m_tfEggPos = null!, m_goRoraz = null!, m_tfBackPos = null!;
    [Linked] Node m_goTap = null!, m_goBtnSkip = null!, m_goBtnNext = null!;
    [Linked] ModelView m_texModel = null!;
    [Linked] Label m_txtName = null!;
    [Linked] Stars m_GridGrade = null!;
    [Linked] Layout m_Grid = null!;
    [Linked] Sprite m_sprFlash = null!;

    List<CRorazData> m_listRoraz = [];
    CBaseItem? m_cEgg;
    Action? m_OnClosed;
    /// <summary>
    /// Counts the revealed monsters, and is thereby also the index of the one still in the egg. An
    /// egg can be shown only while this is below the number of monsters.
    /// </summary>
    int m_nHatched;

    bool IsFinished => m_nHatched == m_listRoraz.Count;

    /// <param name="egg">The egg item; null for a shell that depends on the monster's highest grade.</param>
    /// <param name="onClosed">Called when the popup is closed, or immediately if there are no monsters.</param>
    public static void Open(List<CRorazData> listRoraz, CBaseItem? egg = null, Action? onClosed = null)
    {
        // The rest relies on at least one monster: the egg reads an entry of the list, and Min and
        // Max would throw on an empty one.
        if (listRoraz.Count == 0)
        {
            onClosed?.Invoke();
            return;
        }
        UIManager.Instance.ShowUIPage(EUIPage.UILobbyDim, stack: true);
        var popup = UIManager.Instance.GetUI<UIPopupBreakEgg>()!;
        popup.m_listRoraz = listRoraz;
        popup.m_cEgg = egg;
        popup.m_OnClosed = onClosed;
        popup.m_nHatched = 0;
        popup.Show(true);
        popup.Play(popup.IdleEgg());
        UnseenMonsters.MarkUnseenFrom(listRoraz.Min(static roraz => roraz.m_nSID));
    }

    public override void OnClickClose()
    {
        Show(false);
        // The highest sid covers the whole list, even if the player closes the popup before every
        // egg has hatched.
        UnseenMonsters.MarkSeen(m_listRoraz.Max(static roraz => roraz.m_nSID));
        m_UIManager.SetBackButtonProcess(EUIPage.UILobbyDim);
        m_OnClosed?.Invoke();
    }

    public override void EscapeProc() => OnClickClose();

    void Play(IEnumerator<Wait> step)
    {
        // Only one step may run at a time, otherwise an earlier one would wake from its wait and
        // change the stage of its successor.
        StopAllRoutines();
        StartRoutine(step);
    }

    /// <summary>
    /// Picks burst, background and fanfare. Any rarity other than Normal gets level 2 whatever its
    /// grade; a Normal monster with a highest grade of 5 gets 1.
    /// </summary>
    static int EffectLevel(CRorazData roraz) =>
        roraz.m_eRarity != ERorazRarity.Normal ? 2 : roraz.m_nMaxGrade switch { 5 => 1, 6 => 2, _ => 0 };

    // ---- the egg

    IEnumerator<Wait> IdleEgg()
    {
        ShowStage(hatched: false);
        FillStrip(focus: -1);
        ShowEgg(opens: false);
        m_SoundManager.PlaySFX(GameSound.ef_hatching_2);
        Tween.Scale(m_goNest, new(1), ZoomTime).From(new(FarScale));
        yield return Wait.Seconds(ZoomTime);
        m_goTap.SetActive(true);
    }

    void OnClickBreakEgg() => Play(BreakEgg());

    IEnumerator<Wait> BreakEgg()
    {
        // Both stay hidden until the next egg, so that a second tap cannot restart the burst.
        m_goTap.SetActive(false);
        m_goBtnSkip.SetActive(false);
        ShowEgg(opens: true);
        m_SoundManager.PlaySFX(GameSound.ef_hatching_2);
        yield return Wait.Seconds(ShakeTime);
        m_SoundManager.PlaySFX(GameSound.ef_hatching);
        string burst = bursts[EffectLevel(m_listRoraz[m_nHatched])];
        m_EffManager.SetActiveUIPopupEffect(burst, m_tfEggPos);
        Tween.Scale(m_goNest, new(1.3f), BreakTime).With(Ease.InQuad);
        yield return Wait.Seconds(BreakTime);
        m_EffManager.SetActiveUIPopupEffect(burst, m_tfEggPos);
        Tween.Alpha(m_sprFlash.Node, 0, 0.5f).From(new(1));
        // Must come before ShowRoraz, whose strip and IsFinished check have to include this
        // monster already.
        m_nHatched++;
        ShowRoraz(m_nHatched - 1);
    }

    void ShowEgg(bool opens)
    {
        int maxGrade = m_listRoraz[m_nHatched].m_nMaxGrade;
        // A highest grade of 5 gives index 3, ef_ui_021. Grades below 2 use the first egg, those
        // above 6 the last.
        var (idle, open) = eggs[Math.Clamp(maxGrade - 2, 0, eggs.Length - 1)];
        var egg = ShowEffect(opens ? open : idle, m_tfEggPos);
        // An egg item replaces only the picture of the shell; the effect around it still depends
        // on the grade.
        if (m_cEgg is not null && egg != null) egg.Child("Shell")!.Get<Sprite>()!.Image = "big-" + m_cEgg.strIcon;
    }

    /// <summary>Shows an effect below a node, and removes the one that was there.</summary>
    static Node? ShowEffect(string name, Node parent)
    {
        parent.DestroyChildren();
        var effect = ResourceManager.LoadEffectPrefab(name)?.Instantiate(parent);
        effect?.SetLayer(parent.Layer);
        return effect;
    }

    // ---- the monster

    void ShowRoraz(int index)
    {
        var roraz = m_listRoraz[index];
        ShowStage(hatched: true);
        // While eggs remain, no tile is highlighted; after the last one, the highlight marks the
        // monster on display.
        FillStrip(IsFinished ? index : -1);
        m_txtName.Text = roraz.m_strName;
        m_GridGrade.Show(roraz.m_nGrade, roraz.m_nMaxGrade);
        m_texModel.ShowRoraz(roraz.m_strModelPath);
        m_texModel.Cheer();
        ShowEffect(backs[EffectLevel(roraz)], m_tfBackPos);
        m_SoundManager.PlaySFX(fanfares[EffectLevel(roraz)]);
        m_SoundManager.PlaySFX(roraz.m_strSoundRoraz, isAlone: true);
    }

    void ShowStage(bool hatched)
    {
        // A zoom that is still running would otherwise go on scaling the nest into the next stage.
        Tween.Stop(m_goNest);
        m_goTap.SetActive(false);
        m_goNest.SetActive(!hatched);
        m_goRoraz.SetActive(hatched);
        m_goBtnNext.SetActive(hatched);
        m_goBtnSkip.SetActive(!hatched);
    }

    void FillStrip(int focus)
    {
        const float Step = 196;
        // Fits the strip to all monsters rather than those hatched so far, so tiles keep their
        // size as it fills. With a width of 980, ten monsters give 980 / 1960 = 0.5, while five
        // would give 1 and are limited to 0.8.
        m_Grid.Node.LocalScale = new(Math.Min(StripScale, m_Grid.Width / (m_listRoraz.Count * Step)));
        m_Grid.Fill(Enumerable.Range(0, m_nHatched), (RorazSlot tile, int i) =>
        {
            // Tiles react only after the last hatching, as ShowRoraz would otherwise interrupt the
            // sequence. The one on display needs no callback.
            tile.SetData(m_listRoraz[i], IsFinished && i != focus ? () => ShowRoraz(i) : null);
            tile.SetFocus(i == focus);
        });
    }

    void OnClickNext()
    {
        if (IsFinished) OnClickClose();
        else Play(IdleEgg());
    }

    void OnClickSkip()
    {
        // Comes first, as a waiting IdleEgg would otherwise bring back the tap prompt over the
        // revealed monster.
        StopAllRoutines();
        m_nHatched = m_listRoraz.Count;
        ShowRoraz(m_nHatched - 1);
    }
}

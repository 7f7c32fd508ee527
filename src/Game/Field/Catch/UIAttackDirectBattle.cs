using System.Numerics;
using Engine;
using static Game.CatchResultType;

namespace Game;

/// <summary>
/// A catching game: a ring for each of the monster's stars shrinks until a tap stops it. The result is not
/// sent to the server.
/// </summary>
/// <remarks>The game does not use this popup at present.</remarks>
public class UIAttackDirectBattle : FieldPopup
{
    [Text] const int Miss = 80013, Good = 80014, Perfect = 80015;
    const float PlaceInterval = 0.1f, RingInterval = 0.5f, VerdictSeconds = 0.8f, OffScreenDistance = 660;
    const int TriesPerRing = 20;

    [Linked] ModelView view = null!;
    [Linked] Widget targetHideGuide = null!;
    [Linked] Node m_goFrameScore = null!, objTouchAim = null!, objTouchStart = null!;

    readonly List<Attack_Aim> mArrAims = [];
    DeployVO mEnemyData = new();
    int mCurAimIndex;

    /// <summary>Rates a ring by its size when stopped: SUCCESS if perfect, FAIL if good, ESCAPE if missed.</summary>
    public static CatchResultType GetAimStopScore(float stopScale) =>
        stopScale switch { <= 0.1f => ESCAPE, >= 0.8f and <= 1.2f => SUCCESS, _ => FAIL };

    public static CatchResultType Outcome(IReadOnlyList<float> stopScales, DeployVO enemy)
    {
        int perfect = stopScales.Count(static size => GetAimStopScore(size) == SUCCESS);
        int good = stopScales.Count(static size => GetAimStopScore(size) == FAIL);
        if (perfect == stopScales.Count) return SUCCESS;
        bool stays = enemy is { type: not DeployVO.eType.Attack, roraz_capture_fail_count: 0 };
        return stays && 2 * perfect + good >= stopScales.Count ? FAIL : ESCAPE;
    }

    protected override void Refresh()
    {
        if (Field.curMarkerData?.data is not { table_values: { _grade: > 0 } row } data)
        {
            Show(false);
            return;
        }
        mEnemyData = data;
        view.ShowRoraz(row._model);
        StartRoutine(PlaceRings(row._grade));
    }

    /// <summary>Places the rings at random, apart from each other if there is room.</summary>
    IEnumerator<Wait> PlaceRings(int count)
    {
        var halfWidth = (int)targetHideGuide.Width / 2;
        var halfHeight = (int)targetHideGuide.Height / 2;
        while (mArrAims.Count < count)
        {
            yield return Wait.Seconds(PlaceInterval);
            var position = RandomPosition();
            for (int tries = 1; tries < TriesPerRing && IsCrowded(position); tries++) position = RandomPosition();
            mArrAims.Add(ResourceManager.LoadObject(PrefabLoader.GetPrefab("AttackAim"), targetHideGuide.Node)!
                .Get<Attack_Aim>()!);
            mArrAims[^1].Node.LocalPosition = position;
        }
        objTouchStart.SetActive(true);

        Vector3 RandomPosition() => new(Dice.Roll(-halfWidth, halfWidth), Dice.Roll(-halfHeight, halfHeight), 0);
        bool IsCrowded(Vector3 point) =>
            mArrAims.Exists(ring => Vector3.Distance(ring.Node.LocalPosition, point) <= Field.SPIRIT_MIN_DISTANCE);
    }

    public void StartDirectCatch()
    {
        objTouchStart.SetActive(false);
        objTouchAim.SetActive(true);
        foreach (var (i, ring) in mArrAims.Index()) CallAfter(i * RingInterval, () => ring.StartAim(AimTimeOver));
    }

    public void StopAimPoint()
    {
        if (mCurAimIndex == mArrAims.Count) return;
        mArrAims[mCurAimIndex].StopAimFromUser();
        AimTimeOver();
    }

    /// <summary>Rates the current ring, even if it was another one that has run out, and starts the next.</summary>
    void AimTimeOver()
    {
        if (mCurAimIndex == mArrAims.Count) return;
        int text = GetAimStopScore(mArrAims[mCurAimIndex++].RoundScale) switch
        {
            SUCCESS => Perfect,
            FAIL => Good,
            _ => Miss,
        };
        m_goFrameScore.DestroyChildren();
        if (ResourceManager.LoadObject(ResourceManager.LoadEffectPrefab("ef_ui_label_basic_001"), m_goFrameScore)
            is { } label)
            label.GetInChildren<Label>()!.Text = TableManager.GetString(text);
        if (mCurAimIndex < mArrAims.Count) mArrAims[mCurAimIndex].StartAim(AimTimeOver);
        else StartRoutine(End(Outcome(mArrAims.ConvertAll(static ring => ring.RoundScale), mEnemyData)));
    }

    IEnumerator<Wait> End(CatchResultType outcome)
    {
        yield return Wait.Seconds(VerdictSeconds);
        if (outcome == ESCAPE)
        {
            targetHideGuide.Node.SetActive(false);
            yield return Wait.Seconds(0.5f);
            view.Animator?.SetTrigger("move");
            Tween.Value(Node, view.Angle, 90, 0.2f, angle => view.Angle = angle);
            Tween.MoveX(view.Node, Camera.ScreenWidth / 2 + OffScreenDistance, 0.5f).After(0.2f).With(Ease.InQuad);
            yield return Wait.Seconds(0.7f);
        }
        Show(false);
    }
}

/// <summary>A ring that shrinks to nothing unless it is stopped.</summary>
public class Attack_Aim : Component
{
    const float ShrinkSeconds = 3;

    [Linked] Node objIcon = null!, objRound = null!, objTouch = null!;

    Tween? shrink;

    /// <summary>The size at which the player stopped it; 0 if they have not.</summary>
    public float RoundScale { get; private set; }

    /// <summary>Shrinks the ring from its current size. Does nothing if the player has stopped it.</summary>
    public void StartAim(Action ranOut)
    {
        if (objTouch.Active) return;
        shrink?.Stop();
        shrink = Tween.Scale(objRound, default, ShrinkSeconds).With(Ease.Linear).InRealTime().Then(() =>
        {
            objIcon.SetActive(false);
            ranOut();
        });
    }

    public void StopAimFromUser()
    {
        shrink?.Stop();
        RoundScale = objRound.LocalScale.X;
        objIcon.SetActive(false);
        objRound.SetActive(false);
        objTouch.SetActive(true);
    }
}

using System.Numerics;
using Engine;

namespace Game;

/// <summary>A screen transition of the field: two halves that meet along the diagonal of the screen.</summary>
public class UIPopupDim : UIBase
{
    public enum StartType { TO_OPEN, TO_CLOSE }
    public delegate void PlayAnimationFinishCallback();

    const float mAnimOpenDuration = 1, mAnimCloseDuration = 0.5f;
    /// <summary>
    /// Position of the right half while the transition is open, outside the screen. The left half is on the other
    /// side.
    /// </summary>
    static Vector3 mVecOutRight => new(Camera.ScreenWidth, Camera.ScreenHeight, 0);

    [Linked] Node bgDimLeft = null!, bgDimRight = null!;
    StartType mStartType;
    PlayAnimationFinishCallback? mCallbackOpen, mCallbackClose;

    /// <summary>Sets the start type, which <see cref="Show"/> uses, and the callbacks of both animations.</summary>
    /// <param name="dimStarttype">Whether it starts closed and is about to open, or the other way round.</param>
    public void SetMessage(StartType dimStarttype, PlayAnimationFinishCallback? eventOpenCallback,
        PlayAnimationFinishCallback? eventCloseCallback)
    {
        mStartType = dimStarttype;
        mCallbackOpen = eventOpenCallback;
        mCallbackClose = eventCloseCallback;
    }

    public override void Show(bool show)
    {
        if (show != m_bShow)
            if (show) BrakkaAttackContainer.Instance.AddPopupOpen(); else BrakkaAttackContainer.Instance.RemovePopup();
        base.Show(show);
        Tween.Stop(bgDimLeft);
        Tween.Stop(bgDimRight);
        bgDimRight.LocalPosition = mStartType == StartType.TO_OPEN ? default : mVecOutRight;
        bgDimLeft.LocalPosition = -bgDimRight.LocalPosition;
    }

    public void PlayOpenAnim() => StartRoutine(CoMove(mVecOutRight, mAnimOpenDuration, OnFinishOpen));
    public void PlayCloseAnim() => StartRoutine(CoMove(default, mAnimCloseDuration, OnFinishClose));

    IEnumerator<Wait> CoMove(Vector3 right, float duration, Action finished)
    {
        yield return Wait.FrameEnd;
        bool isOpening = right != default;
        if (isOpening) m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_start);
        Tween.Move(bgDimLeft, -right, duration).With(Ease.InOutSine);
        Tween.Move(bgDimRight, right, duration).With(Ease.InOutSine).Then(finished);
    }

    void OnFinishOpen()
    {
        Show(false);
        mCallbackOpen?.Invoke();
    }

    void OnFinishClose() => mCallbackClose?.Invoke();
}

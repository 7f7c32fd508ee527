using System.Numerics;
using Engine;
using Game;

namespace Library;

/// <summary>Lets its widget be dragged over the field. On release, the widget returns to where it was.</summary>
public sealed class DragObject : Component, IPointerTarget
{
    const float MinDistance = 60;

    /// <summary>Called when the drag ends more than 60 units from its start, horizontally or vertically.</summary>
    public Action? mCallbackDrop;

    Vector3 mVecFirstPlace;
    Vector2 mVecFirstMousePos;
    bool mIsStartGesture;

    public void SetStartGesture(bool state) => mIsStartGesture = state;

    bool IPointerTarget.TakesDrag => mIsStartGesture && BrakkaAttackContainer.Instance.TakesTaps;

    void IPointerTarget.Press(bool down)
    {
        if (down)
        {
            mVecFirstPlace = Node.Position;
            mVecFirstMousePos = Pointer.Position;
        }
    }

    void IPointerTarget.Drag(Vector2 delta) => Node.Position = new(Pointer.Position, mVecFirstPlace.Z);

    void IPointerTarget.DragEnd()
    {
        var offset = Vector2.Abs(Pointer.Position - mVecFirstMousePos);
        Node.Position = mVecFirstPlace;
        if (Math.Max(offset.X, offset.Y) > MinDistance) mCallbackDrop?.Invoke();
    }
}

/// <summary>Reports an upward swipe over its widget, but only one until SetEventSent(false) is called.</summary>
public sealed class CaptureDragShooting : Component, IPointerTarget
{
    const float MinDistance = 100, SwipePause = 0.1f;

    Action? callbackAction;
    Vector2 mLastPosition;
    bool mIsStartGesture, mIsEventSent;

    public void SetCallback(Action callback) => callbackAction = callback;
    public void SetStartGesture(bool state) => mIsStartGesture = state;
    public void SetEventSent(bool state) => mIsEventSent = state;

    bool IPointerTarget.TakesDrag => mIsStartGesture;

    void IPointerTarget.Press(bool down)
    {
        if (down) mLastPosition = Pointer.Position;
    }

    void IPointerTarget.Drag(Vector2 delta)
    {
        CancelCalls();
        CallAfter(SwipePause, CheckSwipe);
    }

    void CheckSwipe()
    {
        var offset = Pointer.Position - mLastPosition;
        mLastPosition = Pointer.Position;
        if (mIsEventSent || offset.Y <= MinDistance || Math.Abs(offset.X) > offset.Y) return;
        mIsEventSent = true;
        callbackAction?.Invoke();
    }
}

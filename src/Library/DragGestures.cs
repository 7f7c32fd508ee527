using System.Numerics;
using Engine;
using Game;

namespace Library;

/// <summary>A widget that can be dragged over the field, and springs back when it is let go.</summary>
public sealed class DragObject : Component, IPointerTarget
{
    const float LeastWay = 60;

    /// <summary>Hears that it was let go some way from its place.</summary>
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

    void IPointerTarget.Drag(Vector2 way) => Node.Position = new(Pointer.Position, mVecFirstPlace.Z);

    void IPointerTarget.DragEnd()
    {
        var way = Vector2.Abs(Pointer.Position - mVecFirstMousePos);
        Node.Position = mVecFirstPlace;
        if (Math.Max(way.X, way.Y) > LeastWay) mCallbackDrop?.Invoke();
    }
}

/// <summary>Tells of a swipe upwards over its widget, once until it is armed again.</summary>
public sealed class CaptureDragShooting : Component, IPointerTarget
{
    const float LeastWay = 100, Rest = 0.1f;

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

    void IPointerTarget.Drag(Vector2 way)
    {
        CancelCalls();
        CallAfter(Rest, CheckSwipe);
    }

    void CheckSwipe()
    {
        var way = Pointer.Position - mLastPosition;
        mLastPosition = Pointer.Position;
        if (mIsEventSent || way.Y <= LeastWay || Math.Abs(way.X) > way.Y) return;
        mIsEventSent = true;
        callbackAction?.Invoke();
    }
}

using Engine;
using QZO.TBL;
using static Game.UIPopupBrakkaSpecifiedRoraz;

namespace Game;

/// <summary>A button of the field with the number of what it uses, and a veil while it rests.</summary>
public class Attack_Item : Component
{
    [KeyOf<table_item>] public const int Water = 5100001, Seed = 7000005;
    /// <summary>The key of the button that counts the two lines of guides.</summary>
    public const int Guides = -3;
    /// <summary>Its button shows only if the table of items has this key.</summary>
    public const int WideRing = -4;
    const float RestTime = 3;

    [Linked] Label labelCount = null!, labelCount_2 = null!, labelCool = null!;
    [Linked] Sprite objDim = null!;

    int mItemKey, mItemCount;
    double restsUntil, lockedUntil;

    public int GetItemCount() => mItemCount;

    public void SetInfo(int itemKey)
    {
        mItemKey = itemKey;
        if (itemKey == WideRing) Node.SetActive(table_item.Data._map.ContainsKey(itemKey));
        CheckUsing(true);
    }

    public void CheckUsing(bool updateCount)
    {
        if (!updateCount) return;
        var data = DataManager.Instance;
        if (mItemKey > 0) SetCount(data.GetInvenItemVolume(EItemCategory.Item, mItemKey));
        if (mItemKey != Guides) return;
        SetCount(data.GetInvenBaseRorazVolume(TreeGuide, true));
        SetCount(data.GetInvenBaseRorazVolume(TowerGuide, true), 1);
    }

    /// <param name="itemType">Other than 0 for the second number.</param>
    public void SetCount(int count, int itemType = 0)
    {
        mItemCount = count;
        var label = itemType == 0 ? labelCount : labelCount_2;
        label.Text = count == 0 && mItemKey == Guides ? "" : $"{count}";
    }

    /// <summary>Veils the button after a use; it still takes taps.</summary>
    public void StartCoolTime() { if (mItemKey == Water && mItemCount > 0) restsUntil = Clock.Time + RestTime; }

    /// <summary>Veils the button, which takes no taps meanwhile.</summary>
    public void IconShortTimeDimState()
    {
        restsUntil = lockedUntil = Clock.Time + RestTime;
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        float left = (float)(restsUntil - Clock.Time);
        Get<Button>()!.Touch = Clock.Time >= lockedUntil;
        objDim.Node.SetActive(left > 0);
        if (left > 0)
        {
            objDim.Amount = left / RestTime;
            labelCool.Text = ((int)MathF.Ceiling(left)).ToString();
        }
    }
}

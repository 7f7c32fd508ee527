using Engine;
using QZO.TBL;
using static Game.UIPopupBrakkaSpecifiedRoraz;

namespace Game;

/// <summary>A button of the HUD with the count of its item. It is dimmed during its cooldown.</summary>
public class Attack_Item : Component
{
    [KeyOf<table_item>] public const int Water = 5100001, Seed = 7000005;
    /// <summary>Stands for both kinds of guides instead of an item's key. The button shows two numbers.</summary>
    public const int Guides = -3;
    /// <summary>Stands for an item that extends the reach. The tables lack it, so its button is hidden.</summary>
    public const int WideRing = -4;
    const float Cooldown = 3;

    [Linked] Label labelCount = null!, labelCount_2 = null!, labelCool = null!;
    [Linked] Sprite objDim = null!;

    int mItemKey, mItemCount;
    double cooldownEnd, disabledUntil;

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
        SetCount(data.GetInvenBaseRorazVolume(TreeGuide, onlyUnused: true));
        SetCount(data.GetInvenBaseRorazVolume(TowerGuide, onlyUnused: true), 1);
    }

    /// <param name="itemType">0 for the first number, anything else for the second.</param>
    public void SetCount(int count, int itemType = 0)
    {
        mItemCount = count;
        var label = itemType == 0 ? labelCount : labelCount_2;
        label.Text = count == 0 && mItemKey == Guides ? "" : $"{count}";
    }

    /// <summary>Dims the button during its cooldown. It still takes taps.</summary>
    public void StartCoolTime() { if (mItemKey == Water && mItemCount > 0) cooldownEnd = Clock.Time + Cooldown; }

    /// <summary>Dims the button during its cooldown, and disables it.</summary>
    public void IconShortTimeDimState()
    {
        cooldownEnd = disabledUntil = Clock.Time + Cooldown;
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        float remaining = (float)(cooldownEnd - Clock.Time);
        Get<Button>()!.Touch = Clock.Time >= disabledUntil;
        objDim.Node.SetActive(remaining > 0);
        if (remaining > 0)
        {
            objDim.Amount = remaining / Cooldown;
            labelCool.Text = ((int)MathF.Ceiling(remaining)).ToString();
        }
    }
}

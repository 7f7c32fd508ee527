/*
 * Fills one popup in two ways: Init shows a tree of the area and its harvest, Init_Tower the
 * player's tower on a square. Both hand their values to Open, which writes the texts, the owner
 * and the picture and shows the popup. They then set the harvest and the hide button themselves,
 * because Open leaves these alone. A tap on the button only leads to a question, and the request
 * is sent after a yes.
 */
using Engine;

namespace Game;

/// <summary>Shows a tree that cannot be challenged, with its harvest. The area's owner can hide theirs.</summary>
public class UIPopupBrakkaKolvaTree : FieldPopup
{
    [Text] const int AskHide = 81027, AboutHiding = 105009, IsHidden = 105010, AboutFamily = 105011;
    [Text] const int YourTower = 105005, GuardsBeaten = 81091;

    [Linked] Label _txtCaption = null!, _txtNote = null!;
    [Linked] TreeFigure _tree = null!;
    [Linked] OwnerLine _owner = null!;
    [Linked] Amount _kolva = null!;
    [Linked] PriceButton _btnHide = null!;

    public static UIPopupBrakkaKolvaTree Page => UIManager.Instance.GetUI<UIPopupBrakkaKolvaTree>()!;

    /// <summary>Opens it for the tree of the area's owner (0) or of a family member (1 to 4).</summary>
    public void Init(int kolvaTreeIdx)
    {
        // Without zone info, a fresh object supplies default values, so the popup still opens.
        var area = Field.kingFieldZoneInfo ?? new();
        var (avatar, level, name, kolva) = kolvaTreeIdx switch
        {
            0 => (area.owner_avatar_key, area.owner_account_level, area.owner_account_name, area.owner_harvest_count),
            1 => (area.tree_avatar_key_1, area.tree_account_level_1, area.tree_account_name_1,
                area.tree_harvest_count_1),
            2 => (area.tree_avatar_key_2, area.tree_account_level_2, area.tree_account_name_2,
                area.tree_harvest_count_2),
            3 => (area.tree_avatar_key_3, area.tree_account_level_3, area.tree_account_name_3,
                area.tree_harvest_count_3),
            4 => (area.tree_avatar_key_4, area.tree_account_level_4, area.tree_account_name_4,
                area.tree_harvest_count_4),
            _ => ((int)EPlayerType.Ziro, 0, "", 0),
        };
        bool isBeaten = ZoneOwner.Here.TakeoverSeconds > 0;
        // The first match wins, so the takeover and the hidden seat matter only for the owner's
        // tree. During a takeover, index 0 gives GuardsBeaten even if the seat is hidden, while
        // index 2 still gives AboutFamily.
        int note = kolvaTreeIdx != 0 ? AboutFamily
            : isBeaten ? GuardsBeaten
            : Field.IsSeatHidden ? IsHidden : AboutHiding;
        // An index beyond the end of ZoneTrees gives 0, the same value that Open uses for a tower.
        Open(avatar, level, name, KolvaTree.Green, note, Field.ZoneTrees.ElementAtOrDefault(kolvaTreeIdx));
        _kolva.Show(EGoodsType.Kolva, kolva);
        _btnHide.Node.SetActive(kolvaTreeIdx == 0 && !isBeaten);
        _btnHide.Show(nameof(EGoodsType.Kolva), SystemValues.HideTreePrice,
            () => m_DataManager.GetGoodsCount(EGoodsType.Kolva), static () => UIPopupBrakkaMsg.Lack(EGoodsType.Kolva));
    }

    /// <summary>Opens it for the player's tower on a square.</summary>
    public void Init_Tower()
    {
        var owner = ZoneOwner.Here;
        Open(owner.Avatar, owner.Level, owner.Name, owner.SeatModel, YourTower);
        _kolva.Node.SetActive(false);
        _btnHide.Node.SetActive(false);
    }

    void Open(int avatar, int level, string name, string model, int note, long treeSid = 0)
    {
        _txtCaption.Text = Field.fieldZoneName;
        _txtNote.Text = CommonUtil.Format(note, SystemValues.HiddenHours.Value);
        _txtCaption.MayCut = true; // a player may have chosen the name
        _owner.Show((EPlayerType)avatar, level, name);
        _tree.Show(model, treeSid);
        Show(true);
    }

    /// <summary>
    /// Closes the popup before asking, and a no does not bring it back. The seat is read when the
    /// player says yes, not when the question appears.
    /// </summary>
    public void Click_KolvaHideButton()
    {
        Show(false);
        Field.ShowMessage(UIPopupAttackDialog.MessageType.YESNO, null,
            CommonUtil.Format(AskHide, SystemValues.HideTreePrice.Value), null,
            static () => NetManager.Instance.RequestKingTreeHide(ZoneOwner.Here.Seat),
            btnYesTitle: TableManager.GetString(ButtonWords.Hide));
    }

    public void Click_Close() => Show(false);
}

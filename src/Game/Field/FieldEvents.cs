namespace Game;

/// <summary>The field's page, as seen by its popups.</summary>
public interface IAttackFieldReceiver
{
    void OnEvent(eFieldEventType type);
}

public enum eFieldEventType
{
    Field_Hide, Field_Show, Remove_Marker, Tutorial_Next_Step, Tutorial_Complete, Create_New_Field, Start_Roraz_Battle,
    Change_Direct_Range,
}

public enum eFieldEffectType { Not_Select, Recovery, Item_Use_1, Item_Use_2, Item_Use_3 }

/// <summary>The field's HUD, as seen by the reply handlers.</summary>
public interface IUpdateInventory
{
    void OnEvent(eAttackInvenEventType type);
    void ChangeWaterCount(int count);
    void StartItemCooltime(int type);
}

public enum eAttackInvenEventType
{
    UpdateAll, UpdateMileage, UpdateHealState, UpdateNabauBless, UpdateExpandDirectRangeState, UpdateFightPoint,
    UpdateMileageFightPoint, UpdateKolvaTree,
}

using Engine;

namespace Game;

public partial class DataManager
{
    readonly CGameEventList m_GameEvent = new();

    public CGameEventList GetGameEvent() => m_GameEvent;

    public void InitGameEvent(List<EventVO> events)
    {
        m_GameEvent.AddEventList(events);
        StopRoutine(nameof(LoadTextureShopPackage));
        StartRoutine(LoadTextureShopPackage());
    }

    /// <summary>Fetches the banners of the shop's packages one after another, and then lets the start-up go on.</summary>
    IEnumerator<Wait> LoadTextureShopPackage()
    {
        foreach (var package in m_GameEvent.GetShopPackage())
        {
            var banner = PictureCache.Load(package.strURL);
            yield return Wait.Until(() => banner.IsCompleted);
            package.texture = banner.Result;
        }
        NetManager.Instance.InitEventList = true;
    }
}

using Engine;

namespace Game;

public partial class DataManager
{
    readonly CGameEventList m_GameEvent = new();

    public CGameEventList GetGameEvent() => m_GameEvent;

    public void InitGameEvent(List<EventVO> events)
    {
        Changed(EData.Events);
        m_GameEvent.AddEventList(events);
        StopRoutine(nameof(LoadTextureShopPackage));
        StartRoutine(LoadTextureShopPackage());
    }

    /// <summary>
    /// Downloads the banners of the shop's packages in parallel. The shop does not wait for them, but adds them when
    /// they have arrived.
    /// </summary>
    IEnumerator<Wait> LoadTextureShopPackage()
    {
        foreach (var (package, banner) in m_GameEvent.GetShopPackage().Select(static one => (one, PictureCache.Load(one.strURL))).ToList())
        {
            yield return Wait.For(banner);
            package.texture = banner.Result;
            Changed(EData.Shop);
        }
    }
}

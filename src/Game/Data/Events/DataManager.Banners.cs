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
        var downloads = m_GameEvent.GetShopPackage()
            .Select(static package => (package, PictureCache.Load(package.strURL)))
            .ToList(); // starts all of them
        foreach (var (package, banner) in downloads)
        {
            yield return Wait.For(banner);
            package.texture = banner.Result;
            Changed(EData.Shop);
        }
    }
}

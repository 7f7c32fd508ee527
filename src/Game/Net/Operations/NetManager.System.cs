/*
 * Asks for the version check, the maintenance status and the address of the bundles. The
 * NetManager methods send in the background, so no overlay blocks input, and return the request,
 * whose reply can be read once it is done. None of these requests asks for envelope data.
 */
namespace Game;

public class ReqSystemCheckVersion() : ReqBase<CResSystemCheckVersion>("check_version.do")
{
    public int major, minor;
}

/// <summary>
/// The verdict on the version is the inherited result; there is no further data.
/// </summary>
public class ResSystemCheckVersion : ResBase;

public class CResSystemCheckVersion : ResponseEvent<ReqSystemCheckVersion, ResSystemCheckVersion>;

/// <summary>Reads the maintenance status file of the content server.</summary>
public class ReqSystemCheckMaintenance() : ReqBase<CResSystemCheckMaintenance>("check_maintenance.do");

public class ResSystemCheckMaintenance : ResBase
{
    /// <summary>
    /// False also before a reply has been read, when the result is still Failed, so false means
    /// something only together with a success.
    /// </summary>
    public bool is_maintenance;
    public string message = "", message_en = "";
    public int error;
    public bool is_app_terms;
}

public class CResSystemCheckMaintenance : ResponseEvent<ReqSystemCheckMaintenance, ResSystemCheckMaintenance>;

/// <summary>Reads the address of the bundles from the content server.</summary>
public class ReqSystemBundleUrl() : ReqBase<CResSystemBundleUrl>("check_bundle_url.do");

public class ResSystemBundleUrl : ResBase
{
    /// <summary>
    /// Empty until a reply has been read, so check the result before using it.
    /// </summary>
    public string bundle_url = "";
}

public class CResSystemBundleUrl : ResponseEvent<ReqSystemBundleUrl, ResSystemBundleUrl>;

public class ReqSystemGetNotice() : ReqBase<CResSystemGetNotice>("notice.do");

public class ResSystemGetNotice : ResBase;

public class CResSystemGetNotice : ResponseEvent<ReqSystemGetNotice, ResSystemGetNotice>;

public partial class NetManager
{
    public ReqSystemCheckVersion RequestCheckVersion(int major, int minor) =>
        Send(new ReqSystemCheckVersion { major = major, minor = minor }, blocksInput: false);

    public ReqSystemCheckMaintenance RequestCheckMaintenance() =>
        Send(new ReqSystemCheckMaintenance(), blocksInput: false);

    public ReqSystemBundleUrl RequestBundleUrl() => Send(new ReqSystemBundleUrl(), blocksInput: false);
}

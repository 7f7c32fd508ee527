using System.Net.NetworkInformation;

namespace QizoUtilities;

/// <summary>The MAC address of this machine, or a random one.</summary>
public static class IpConfig
{
    static PhysicalAddress? macAddr_;

    public static void DisplayTypeAndAddress()
    {
        var nics = NetworkInterface.GetAllNetworkInterfaces();
        Game.Log.Info($"{nics.Length} nics");
        foreach (var nic in nics)
            Game.Log.Info($"""
                {nic.Description}
                {new string('=', nic.Description.Length)}
                  Interface type .......................... : {nic.NetworkInterfaceType}
                  Physical Address ........................ : {nic.GetPhysicalAddress()}
                  Is receive only.......................... : {nic.IsReceiveOnly}
                  Multicast................................ : {nic.SupportsMulticast}
                """);
    }

    /// <summary>Uses the first network adapter's address, or a random one. False if there is no adapter.</summary>
    public static bool SetMacAddr(bool isDiviceRandomAuth)
    {
        macAddr_ = isDiviceRandomAuth
            ? new([.. Enumerable.Range(0, 6).Select(_ => (byte)Random.Shared.Next(255))])
            : NetworkInterface.GetAllNetworkInterfaces().FirstOrDefault()?.GetPhysicalAddress();
        return macAddr_ is not null;
    }

    public static string GetMacAddr() => macAddr_?.ToString() ?? "";
}

using Game;

namespace Server;

/// <summary>
/// Serves what clients download: the maintenance status, the address of the asset bundles, the bundles themselves,
/// banners and web pages.
/// </summary>
static class ContentFiles
{
    public static void Map(WebApplication web, string data, string content)
    {
        web.MapGet("/content/maintenance.json",
            exchange => GameServer.Reply(exchange, Json.Write(Status(Path.Combine(data, GameServer.MaintenanceFile)))));
        web.MapGet("/content/bundle_url.json", exchange => GameServer.Reply(exchange, Json.Write(new ResData<ResSystemBundleUrl>
        {
            data = new() { result = eResult.Success, bundle_url = $"{exchange.Request.Scheme}://{exchange.Request.Host}/content/" },
        })));
        web.MapGet($"/content/{BundleManifest.Folder}/{{name}}",
            (HttpContext exchange, string name) =>
                Send(exchange, Path.Combine(content, "bundles", BundleManifest.Folder), name));
        web.MapGet("/content/banners/{name}",
            (HttpContext exchange, string name) => Send(exchange, Path.Combine(content, "pictures", "banners"), name));
        web.MapGet("/content/{name}",
            (HttpContext exchange, string name) => Send(exchange, Path.Combine(content, "web"), name));
    }

    static ResData Status(string file)
    {
        var status = new ResSystemCheckMaintenance { result = eResult.Success, is_maintenance = File.Exists(file) };
        if (status.is_maintenance) status.message = status.message_en = File.ReadAllText(file).Trim();
        return new ResData<ResSystemCheckMaintenance> { data = status };
    }

    /// <summary>Sends a file from a folder. Names that contain a path are refused (path traversal).</summary>
    static async Task Send(HttpContext exchange, string folder, string name)
    {
        var file = new FileInfo(Path.Combine(folder, name));
        if (Path.GetFileName(name) != name || !file.Exists)
        {
            exchange.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        exchange.Response.ContentType = file.Extension switch
        {
            ".html" => "text/html; charset=utf-8",
            ".css" => "text/css; charset=utf-8",
            ".png" => "image/png",
            _ => "application/octet-stream",
        };
        exchange.Response.ContentLength = file.Length;
        await exchange.Response.SendFileAsync(file.FullName);
    }
}

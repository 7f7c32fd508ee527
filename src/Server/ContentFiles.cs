using Game;

namespace Server;

/// <summary>What clients fetch before they log in: whether there is maintenance, where the bundles are, and the bundles.</summary>
static class ContentFiles
{
    public static void Map(WebApplication web, string data, string content)
    {
        web.MapGet("/content/maintenance.json", exchange => GameServer.Reply(exchange, Json.Write(Status(Path.Combine(data, GameServer.MaintenanceFile)))));
        web.MapGet("/content/bundle_url.json", exchange => GameServer.Reply(exchange, Json.Write(new ResData<ResSystemBundleUrl>
        {
            data = new() { result = eResult.Success, bundle_url = $"{exchange.Request.Scheme}://{exchange.Request.Host}/content/" },
        })));
        var folder = Path.Combine(content, "bundles", BundleManifest.Folder);
        web.MapGet($"/content/{BundleManifest.Folder}/{{name}}", async (HttpContext exchange, string name) =>
        {
            var file = Path.Combine(folder, name);
            if (Path.GetFileName(name) != name || !File.Exists(file))
            {
                exchange.Response.StatusCode = StatusCodes.Status404NotFound;
                return;
            }
            exchange.Response.ContentLength = new FileInfo(file).Length;
            await exchange.Response.SendFileAsync(file);
        });
    }

    static ResData Status(string file)
    {
        var status = new ResSystemCheckMaintenance { result = eResult.Success, is_maintenance = File.Exists(file) };
        if (status.is_maintenance) status.message = status.message_en = File.ReadAllText(file).Trim();
        return new ResData<ResSystemCheckMaintenance> { data = status };
    }
}

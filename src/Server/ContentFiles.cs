/*
 * Map registers the GET routes once, and the handlers then work out each answer anew from the
 * request and the disk, so changes to the files need no restart. The two JSON answers come from
 * Status and BundleUrl and go out through GameServer.Reply. The other routes differ only in the
 * folder that they pass to Send.
 */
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
            context => GameServer.Reply(context, Json.Write(Status(Path.Combine(data, GameServer.MaintenanceFile)))));
        web.MapGet("/content/bundle_url.json",
            context => GameServer.Reply(context, Json.Write(BundleUrl(context.Request))));
        // The doubled braces leave a literal {name} in the interpolated string, which makes it a
        // route parameter.
        web.MapGet($"/content/{BundleManifest.Folder}/{{name}}",
            (HttpContext context, string name) =>
                Send(context, Path.Combine(content, "bundles", BundleManifest.Folder), name));
        web.MapGet("/content/banners/{name}",
            (HttpContext context, string name) => Send(context, Path.Combine(content, "pictures", "banners"), name));
        // Routing prefers literal segments to parameters, so maintenance.json and bundle_url.json
        // do not end up here.
        web.MapGet("/content/{name}",
            (HttpContext context, string name) => Send(context, Path.Combine(content, "web"), name));
    }

    /// <summary>
    /// Scheme and host are those of the request, so a client downloads from the same address by
    /// which it reached the server.
    /// </summary>
    static ResData BundleUrl(HttpRequest request) => new ResData<ResSystemBundleUrl>
    {
        data = new() { result = eResult.Success, bundle_url = $"{request.Scheme}://{request.Host}/content/" },
    };

    static ResData Status(string file)
    {
        // The file's existence alone decides: an empty one still means maintenance, with an empty
        // message.
        var status = new ResSystemCheckMaintenance { result = eResult.Success, is_maintenance = File.Exists(file) };
        if (status.is_maintenance) status.message = status.message_en = File.ReadAllText(file).Trim();
        return new ResData<ResSystemCheckMaintenance> { data = status };
    }

    /// <summary>Sends a file from a folder. Names that contain a path are refused (path traversal).</summary>
    static async Task Send(HttpContext context, string folder, string name)
    {
        var file = new FileInfo(Path.Combine(folder, name));
        // GetFileName drops everything up to the last separator, so "a/b" becomes "b" and differs
        // from the name.
        if (Path.GetFileName(name) != name || !file.Exists)
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        // The comparison is case-sensitive: "x.PNG" is sent as application/octet-stream, like
        // bundles.
        context.Response.ContentType = file.Extension switch
        {
            ".html" => "text/html; charset=utf-8",
            ".css" => "text/css; charset=utf-8",
            ".png" => "image/png",
            _ => "application/octet-stream",
        };
        context.Response.ContentLength = file.Length;
        await context.Response.SendFileAsync(file.FullName);
    }
}

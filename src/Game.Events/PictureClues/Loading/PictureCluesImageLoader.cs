using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Fetches the picture of a level, and keeps it on the device until the level is solved.</summary>
public sealed class PictureCluesImageLoader(
    PictureCluesLevelLoaderPathCreator pathCreator, IContentLoaderCore contentLoader, ISpriteCreator spriteCreator, IServerContentAnalytics analytics)
{
    const string ContentType = "picture", Trigger = "auto";

    public bool IsLoaded(string pictureName) => File.Exists(pathCreator.GetPicturePath(pictureName, isLocal: true));

    public void Delete(string pictureName) => PellorFileSystemUtils.TryDeleteFile(pathCreator.GetPicturePath(pictureName, isLocal: true));

    /// <summary>Null when it can't be had now.</summary>
    public async Task<Sprite?> LoadSprite(string pictureName, CancellationToken token = default)
    {
        if (!IsLoaded(pictureName) && !await Download(pictureName, token)) return null;
        try
        {
            return await spriteCreator.CreateSpriteAsync(pathCreator.GetPicturePath(pictureName, isLocal: true), token: token);
        }
        catch (InvalidDataException e)
        {
            // It would stand in the way of a sound one for good.
            Log.Warning(e.Message);
            Delete(pictureName);
            return null;
        }
    }

    async Task<bool> Download(string pictureName, CancellationToken token)
    {
        var (name, isOffline) = ($"picture_clues_{pictureName}", !await NetworkExtension.CheckInternetConnectionAsync(token));
        analytics.SendServerContentEvent("server_content_needed", name, ContentType, Trigger, isOffline);
        analytics.SendServerContentEvent("server_content_request", name, ContentType, Trigger, isOffline);

        var answer = await contentLoader.TryLoadContent(pathCreator.GetPicturePath(pictureName, isLocal: false), token);
        var isLoaded = answer.Result == WebResult.Success;
        analytics.SendServerContentResponseEvent("server_content_response", name, ContentType, Trigger, isLoaded ? "success" : "fail", answer.Error, isOffline && !isLoaded);
        if (isLoaded) SafeFile.Write(pathCreator.GetPicturePath(pictureName, isLocal: true), answer.DownloadData);
        return isLoaded;
    }
}

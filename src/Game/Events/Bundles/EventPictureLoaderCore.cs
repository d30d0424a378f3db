using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events;

/// <param name="Sprite">Null when the picture can't be had now.</param>
public readonly record struct EventPictureLoaderData(Sprite? Sprite)
{
    public bool Result => Sprite is not null;
}

/// <summary>The pictures of events: fetched once, and from then on read from the device.</summary>
public interface IEventPictureLoaderCore
{
    Task<EventPictureLoaderData> TryLoadPicture(string eventName, string pictureName, CancellationToken token = default);

    /// <summary>Its file is on the device.</summary>
    bool IsPictureLoaded(string eventName, string pictureName);
}

public sealed class EventPictureConfig
{
    public string ServerAddress { get; set; } = "";
}

public sealed class EventPictureLoaderCore(
    EventPictureConfig config, EventSettingsConfig settings, EventCategories categories, Container container, IImageLoaderCore imageLoader,
    IContentLoaderCore contentLoader) : IEventPictureLoaderCore
{
    public bool IsPictureLoaded(string eventName, string pictureName) => File.Exists(Locate(eventName, pictureName).Local);

    public async Task<EventPictureLoaderData> TryLoadPicture(string eventName, string pictureName, CancellationToken token = default)
    {
        var (local, remote) = Locate(eventName, pictureName);
        if (!File.Exists(local) && !await Download(remote, local, token)) return default;
        try
        {
            return new(await imageLoader.LoadImageFromLocalPath(new($"{eventName}_{pictureName}", local), token));
        }
        catch (InvalidDataException e)
        {
            // It would stand in the way of a sound one for good.
            Log.Warning(e.Message);
            PellorFileSystemUtils.TryDeleteFile(local);
            return default;
        }
    }

    async Task<bool> Download(string remote, string local, CancellationToken token)
    {
        var answer = await contentLoader.TryLoadContent(remote, token);
        if (answer.Result != WebResult.Success)
        {
            ProjectDebug.SendCrashlytics($"Failed to load picture on path {remote} with error: {answer.Error}");
            return false;
        }
        try
        {
            // Somebody else may have asked for it meanwhile.
            if (!File.Exists(local)) SafeFile.Write(local, answer.DownloadData);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Can't keep the picture {local}: {e.Message}");
            return false;
        }
    }

    /// <summary>Events with bundles keep their pictures there; all others share a folder.</summary>
    (string Local, string Remote) Locate(string eventName, string pictureName)
    {
        var (folder, path) = categories[settings.GetEventCategory(eventName)].Bundles?.Invoke(container) is { } bundles
            ? (bundles.GetLocalPathToCollection(eventName), $"Pictures/{Uri.EscapeDataString(eventName)}")
            : (Path.Combine(Folders.Persistent, "remoteIcon"), "Image");
        return (Folders.PathInside(folder, $"{pictureName}.png"), $"{config.ServerAddress}/Zarnock/{path}/{Uri.EscapeDataString(pictureName)}.png");
    }
}

/*
 * Downloads the bundle of tutorial levels when the provider finds none loaded, unpacks it into the
 * local folder and returns the text of the current list. The base class calls LoadLevels, parses
 * the text and takes null for no list.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Fetches the archive with all languages once, and keeps it unpacked.</summary>
public sealed class RemoteTutorialLevelLoader(GameplayTutorialProvider provider, IContentLoaderCore contentLoader)
    : TutorialLevelLoader(provider)
{
    public void ClearRootPath()
    {
        var folder = Provider.GetLocalTutorialsPath();
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    public async Task LoadCurrentTutorialLevels()
    {
        var path = Provider.GetRemoteTutorialBundlePath();
        var answer = await contentLoader.TryLoadContent(path);
        if (answer.Result == WebResult.Success) SaveBundleToPathAndUnpack(answer.DownloadData);
        else ProjectDebug.SendCrashlytics($"Error downloading tutorial levels from path {path} with error {answer.Error}");
    }

    public void SaveBundleToPathAndUnpack(byte[] bundle)
    {
        var (folder, archive) = (Provider.GetLocalTutorialsPath(), Provider.GetLocalTutorialArchivePath());
        // Does nothing if the folder exists, and makes it again after ClearRootPath has deleted
        // it.
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(archive, bundle);
        PellorPackerUtils.ExtractFetchedZip(archive, folder);
    }

    protected override async Task<string?> LoadLevels()
    {
        if (!Provider.IsTutorialLevelsLoaded())
        {
            // Leftovers go first, so that old files don't mix with the new bundle.
            ClearRootPath();
            await LoadCurrentTutorialLevels();
        }
        // Asked a second time because a failed download is only logged and doesn't throw.
        return Provider.IsTutorialLevelsLoaded() ? LevelFile.Read(Provider.GetLocalTutorialPath(), LevelsJson.ReadLessons) : null;
    }
}

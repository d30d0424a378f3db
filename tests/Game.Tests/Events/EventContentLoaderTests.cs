/*
 * Checks that a loader built on BaseEventContentLoader asks for its visual data again after a
 * failed attempt and stops asking once the data is there. The nested Loader opens the protected
 * load to the test and keeps the text it is handed. Content counts the requests for the key
 * "colours" and answers them with whatever the test has put in its Colors. Levels and the rest of
 * Content answer at once with fixed values, so the result of a load turns on the colours alone.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Events;

namespace Zarnock.Game.Tests.Events;

public sealed class EventContentLoaderTests
{
    [Fact]
    public async Task Colours_that_could_not_be_had_are_asked_for_again_but_not_once_they_are_there()
    {
        var (content, token) = (new Content(), TestContext.Current.CancellationToken);
        var loader = new Loader(content);
        await loader.TryLoadIcon("baker", token);
        // Colors is still null, so the load reports false. The count of 2 takes in the request
        // made during the icon load as well as this one.
        Assert.Equal((false, 2), (await loader.TryLoadColors(token), content.Asked));

        content.Colors = "red";
        // The calls run from left to right: the first makes the third request and succeeds, the
        // second has to report true without a fourth.
        Assert.Equal((true, true), (await loader.TryLoadColors(token), await loader.TryLoadColors(token)));
        Assert.Equal((3, "red"), (content.Asked, loader.Colors));
    }

    sealed class Loader(Content content) : BaseEventContentLoader(content, new Levels(), "atlas", "colours", "[TEST]")
    {
        public string? Colors { get; private set; }

        protected override (string Id, string Label) Catalog => ("catalog", "label");

        public Task<bool> TryLoadColors(CancellationToken token) => TryLoadVisualData(token);

        protected override void ReadVisualData(string json) => Colors = json;
    }

    sealed class Content : IAddressablesLoadingService
    {
        public int Asked { get; private set; }
        public string? Colors { get; set; }

        public Task<T?> LoadAsset<T>(string assetKey, CancellationToken token = default) where T : class
        {
            // Requests for other keys are not counted. The cast gives null when T is not a type
            // that a SpriteAtlas can be taken as.
            if (assetKey != "colours") return Task.FromResult(new SpriteAtlas("atlas") as T);
            Asked++;
            return Task.FromResult(Colors as T);
        }

        public Task<bool> InitializeCatalog(string catalogId, CancellationToken token = default) => Task.FromResult(true);
        public Task<bool> PreloadContent(string catalogId, string contentKey, CancellationToken token = default) => Task.FromResult(true);
        public Task<bool> PreloadContentWithRetry(string catalogId, string contentKey, float retryDelay, CancellationToken token = default) => Task.FromResult(true);
        public bool IsContentLoaded(string contentKey) => true;
        public long GetContentSize(string contentKey) => 0;
        public void ReleaseAsset(string assetKey) { }
        public void RemoveCatalog(string catalogId) { }
        public void CleanCache(string contentKey) { }
    }

    sealed class Levels : ISingleBundleLevelsLoader
    {
        public bool IsBundleLoaded() => true;
        public Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default) => Task.FromResult(true);
        public void ClearCachedBundle() { }
        public void RemoveCurrentBundle() { }
    }
}

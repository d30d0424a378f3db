using Zarnock.Engine.Composition;

namespace Zarnock.Game.Services;

/// <summary>A tester must see what the server says now: neither kept versions nor the game's own definitions step in.</summary>
sealed class GrowthbookIniterDebug : GrowthbookIniter
{
    [Inject] readonly GrowthbookLoader m_loader = null!;
    [Inject] readonly GrowthbookDeserializer m_deserializer = null!;

    protected override async Task<(FeaturesResult? Result, bool IsActual)> GetFeatures(string url, CancellationToken token)
    {
        Logger.Log($"Load Growthbook from url {url}");
        return await m_loader.LoadFeatures(url, token) is { Length: > 0 } text ? (m_deserializer.DeserializeFeatures(text), true) : (null, false);
    }
}

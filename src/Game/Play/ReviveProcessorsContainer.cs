using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play;

/// <summary>What a revive gives back.</summary>
[Flags]
public enum EReviveResourceType
{
    None = 0,
    Mistakes = 1,
    Bombs = 2,
    MistakesAndBombs = Mistakes | Bombs,
    Timer = 4,
    MistakesAndTimer = Mistakes | Timer,
    Moves = 8,
}

/// <summary>The part of the level that a revive is about, to be left out when the screen is darkened.</summary>
public sealed class ReviveMaskData(UiRect? maskRect = null, Vector2 maskSizeOffset = default)
{
    public bool HasMask => MaskRect is not null;
    public UiRect? MaskRect => maskRect;
    public Vector2 MaskSizeOffset => maskSizeOffset;
}

/// <summary>Something in a level that a revive restores.</summary>
public interface IReviveProcessor
{
    int Order { get; }
    string ReviveItemId { get; }
    EReviveResourceType ReviveResourceType { get; }

    /// <summary>Whether it needs the revive now.</summary>
    bool IsRequiredToSpawnItem();
    string GetReviveMessage(int count);
    string GetReviveHeader();
    int GetReviveCount(bool isOffer);
    ReviveMaskData? GetReviveMaskData();
    void ProcessRevive(bool byOffer);
}

/// <summary>Everything in the present level that a revive restores.</summary>
public sealed class ReviveProcessorsContainer
{
    readonly List<IReviveProcessor> m_processors = [];

    public void AddProcessor(IReviveProcessor processor)
    {
        if (!m_processors.Contains(processor)) m_processors.Add(processor);
    }

    public void RemoveProcessor(IReviveProcessor processor) => m_processors.Remove(processor);

    public IReadOnlyList<IReviveProcessor> GetRegisteredProcessors() => m_processors;

    /// <summary>Those that need a revive now, the most important first.</summary>
    public IReviveProcessor[] GetRequiredProcessors() => [.. m_processors.OrderByDescending(static p => p.Order).Where(static p => p.IsRequiredToSpawnItem())];
}

public static class ReviveProcessors
{
    /// <summary>Where in the world everything lies that a revive restores; null when it lies nowhere.</summary>
    public static Rect? GetMaskArea(this IEnumerable<IReviveProcessor> processors)
    {
        var masks = processors.Select(static p => p.GetReviveMaskData()?.MaskRect).OfType<UiRect>().ToArray();
        return masks.Length == 0 ? null : masks.GetBoundsRectOfRects();
    }

    /// <summary>Puts a rectangle around that. It has no size when there is nothing.</summary>
    public static void Surround(this UiRect mask, IEnumerable<IReviveProcessor> processors)
    {
        var area = processors.GetMaskArea();
        mask.SizeDelta = area?.Size ?? default;
        if (area is { } place) mask.Node.Position = new(place.Center, 0);
    }
}

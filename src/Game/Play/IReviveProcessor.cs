using System.Numerics;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Play;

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

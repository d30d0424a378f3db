using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Play.Defeat;

/// <summary>The same in an offer, whose room is narrow: several pictures are smaller there.</summary>
public sealed class InAppProductReviveWidget : ReviveWidget
{
    [Wired] internal LineLayout m_layoutGroup = null!;
    internal SizeData[] m_sizeDataList = [];

    public override void Initialize()
    {
        base.Initialize();
        var size = Array.Find(m_sizeDataList, size => size.ItemsCount == SpawnedItems.Count) ?? new(SpawnedItems.Count, 1, 0);
        m_itemsContainer.Node.LocalScale = new(size.Scale);
        m_layoutGroup.Spacing = size.Spacing;
        // The last one comes first.
        if (SpawnedItems.Count < 2) return;
        foreach (var item in SpawnedItems) item.Node.SiblingIndex = 0;
    }

    /// <param name="ItemsCount">With so many items.</param>
    public sealed record SizeData(int ItemsCount, float Scale, float Spacing);
}

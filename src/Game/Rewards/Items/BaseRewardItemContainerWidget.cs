using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Rewards;

/// <summary>Rewards that are shown, and fly, together. It is as large as its rows, each of which stands in the middle.</summary>
public abstract class BaseRewardItemContainerWidget : PoolableItem
{
    const float Spacing = 30;

    /// <summary>By the number of rewards; beyond the last entry that one counts.</summary>
    internal (int MaxItemsOnRow, float Scale)[] m_arrangements = [(3, 1)];

    readonly List<BaseRewardItemWidget> m_spawnedItems = [];

    public IReadOnlyList<BaseRewardItemWidget> Items => m_spawnedItems;

    [Inject] PoolManager PoolManager { get; set; } = null!;
    [Inject] RewardApplyBehaviourFactory Behaviours { get; set; } = null!;

    /// <summary>They are not shown yet.</summary>
    public void SpawnItems(IEnumerable<RewardData> rewards)
    {
        // One that can't be shown is left out, and the others come all the same.
        foreach (var reward in rewards) Log.Try(() => SpawnItem(reward));
        Arrange();
    }

    public void ShowWidget(bool instant) => m_spawnedItems.ForEach(item => item.ShowWidget(instant));

    public void HideWidget(bool instant) => m_spawnedItems.ForEach(item => item.HideWidget(instant));

    public void PlayRewardAnimation(Action? endCallback) => Behaviours.ApplyReward(new([.. m_spawnedItems]), _ => endCallback?.Invoke());

    public void ClearContainer()
    {
        m_spawnedItems.ForEach(item => item.Dispose());
        m_spawnedItems.Clear();
    }

    protected abstract ITemplate<BaseRewardItemWidget>? GetRewardItemTemplate(RewardData reward);

    protected override void OnHide()
    {
        ClearContainer();
        base.OnHide();
    }

    void SpawnItem(RewardData reward)
    {
        if (GetRewardItemTemplate(reward) is not { } template) return;
        var item = PoolManager.Spawn(template);
        item.Node.SetParent(Node, keepWorldPlacement: false);
        item.Initialize(reward);
        m_spawnedItems.Add(item);
    }

    void Arrange()
    {
        var (perRow, scale) = m_arrangements[Math.Clamp(m_spawnedItems.Count, 1, m_arrangements.Length) - 1];
        var step = new Vector2(BaseRewardItemWidget.Width + Spacing, BaseRewardItemWidget.Height + Spacing) * scale;
        var rows = m_spawnedItems.Chunk(perRow).ToArray();
        foreach (var (y, row) in rows.Index())
            foreach (var (x, item) in row.Index())
            {
                item.Node.LocalScale = new(scale);
                item.Rect.AnchoredPosition = step * new Vector2(x - (row.Length - 1) / 2f, (rows.Length - 1) / 2f - y);
            }
        Rect.SizeDelta = step * new Vector2(Math.Min(m_spawnedItems.Count, perRow), rows.Length);
    }
}

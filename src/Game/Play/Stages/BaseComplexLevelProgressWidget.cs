using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Play;

/// <summary>A bar with a mark for each stage of a level, filled up to the one that is played.</summary>
public abstract class BaseComplexLevelProgressWidget : UiComponent
{
    [Wired] internal UiRect m_itemsContainer = null!;
    [Wired] internal Graphic m_progressBar = null!;
    internal ITemplate<ComplexLevelProgressItemWidget> m_itemTemplate = Template.Of<ComplexLevelProgressItemTemplate>();

    [Inject] readonly Container m_container = null!;

    public List<ComplexLevelProgressItemWidget> Items { get; } = [];

    /// <summary>From 0 at the first mark to 1 at the last.</summary>
    public float FillAmount
    {
        get => m_progressBar.Rect.AnchorMax.X;
        protected set => m_progressBar.Rect.AnchorMax = new(value, 1);
    }

    /// <param name="isFirstStart">No stage is the current one yet.</param>
    protected void SpawnProgressBarItems(int currentSublevel, int maxSublevels, bool isFirstStart)
    {
        Respawn(Items, m_itemsContainer, maxSublevels, i =>
            isFirstStart || i > currentSublevel ? EComplexLevelProgressState.Next : i < currentSublevel ? EComplexLevelProgressState.Done : EComplexLevelProgressState.Current);
        FillAmount = ShareOf(currentSublevel, maxSublevels);
    }

    /// <summary>Puts new marks in the place of those of a list, evenly from end to end.</summary>
    protected void Respawn(List<ComplexLevelProgressItemWidget> items, UiRect parent, int count, Func<int, EComplexLevelProgressState> stateOf)
    {
        foreach (var item in items) item.Node.Destroy();
        items.Clear();
        for (var i = 0; i < count; i++)
        {
            items.Add(m_container.Instantiate(m_itemTemplate, parent.Node));
            items[i].Initialize(stateOf(i));
            items[i].SetPosition(new(ShareOf(i, count) * m_itemsContainer.Width, 0));
        }
    }

    protected static float ShareOf(int stage, int count) => count < 2 ? 0 : Math.Clamp(stage / (count - 1f), 0, 1);

    protected Tween FillTo(float amount, float duration) => Tween.To(() => FillAmount, value => FillAmount = value, amount, duration);

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <param name="behind">Lies between the bar and its marks.</param>
    internal Node BuildBar(Vector2 position, params IEnumerable<Node> behind)
    {
        var fill = Kit.Box(UiRect.Fill(), Kit.Teal, Corners.Round);
        m_progressBar = fill.GetComponent<Graphic>()!;
        return Kit.Box(UiRect.Box(420, 12, position.X, position.Y), Kit.PaperEdge, Corners.Round, [.. behind, fill, new Node("Stages", rect: m_itemsContainer = UiRect.Fill())]);
    }
}

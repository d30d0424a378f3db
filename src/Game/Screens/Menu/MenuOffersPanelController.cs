using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>
/// Kept for its name: no menu has such columns.
/// Keeps the columns of offers in order, and lets them begin lower when the daily tasks stand above them.
/// </summary>
public sealed class MenuOffersPanelController : UIWidget
{
    [Wired] internal UiRect m_rootTransform = null!;
    internal ManualLayoutGroup[] m_layoutGroups = [];
    internal UIScreenSafeArea[] m_safeAreaAdapters = [];
    internal Placement m_dailyTaskPlacement = new(Anchor.BottomLeft, Anchor.BottomRight, Anchor.TopLeft, new(0, 1568));

    List<IMenuOfferItem>? m_offerItems;
    Placement? m_defaultPlacement;

    [Inject] DailyTaskProvider DailyTaskProvider { get; set; } = null!;

    internal readonly record struct Placement(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 AnchoredPosition);

    protected override void InternalInitialization()
    {
        m_offerItems ??= Node.FindAllBelow<IMenuOfferItem>(inactive: true);
        foreach (var item in m_offerItems) item.OnMenuOfferLayoutChanged += OnRebuildLayout;
        UpdateRootLayout();
        foreach (var adapter in m_safeAreaAdapters) adapter.ResizeSafeArea();
    }

    protected override void InternalDeinitialization() => m_offerItems?.ForEach(item => item.OnMenuOfferLayoutChanged -= OnRebuildLayout);

    void UpdateRootLayout()
    {
        var root = m_rootTransform;
        m_defaultPlacement ??= new(root.AnchorMin, root.AnchorMax, root.Pivot, root.AnchoredPosition);
        (root.AnchorMin, root.AnchorMax, root.Pivot, root.AnchoredPosition) = DailyTaskProvider.IsDailyTaskEnabled ? m_dailyTaskPlacement : m_defaultPlacement.Value;
    }

    void OnRebuildLayout()
    {
        foreach (var group in m_layoutGroups) group.Recalculate();
    }
}

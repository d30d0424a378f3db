using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>A number in the row above the menus.</summary>
public interface IMenuCounterWidget
{
    ReadOnlyReactiveProperty<bool> IsCounterActiveReactiveProperty { get; }
    float GetDefaultWidth();
    Node GetScaleRoot();
    void ForceUpdate();
}

/// <summary>The row of counters. When they need more room than there is, all of them become smaller together.</summary>
public sealed class MenuCountersContainerWidget : UiComponent
{
    [Wired] internal UiRect m_targetTransform = null!;
    [Wired] internal HorizontalManualLayoutGroup m_layoutGroup = null!;

    readonly CompositeDisposable m_subscriptions = [];
    float m_defaultSpacing;

    /// <summary>Brings every counter up to date.</summary>
    public void OnUpdateState()
    {
        foreach (var counter in Node.FindAllBelow<IMenuCounterWidget>(inactive: true))
        {
            counter.GetScaleRoot().LocalScale = Vector3.One;
            counter.ForceUpdate();
        }
        m_layoutGroup.Recalculate();
        UpdateItemsScale();
    }

    public void UpdateItemsScale()
    {
        var counters = Node.FindAllBelow<IMenuCounterWidget>().FindAll(counter => counter.IsCounterActiveReactiveProperty.CurrentValue);
        var neededWidth = m_defaultSpacing * (counters.Count - 1) + counters.Sum(counter => counter.GetDefaultWidth());
        var scale = m_targetTransform.Width < neededWidth ? m_targetTransform.Width / neededWidth : 1;
        foreach (var counter in counters) counter.GetScaleRoot().LocalScale = new Vector3(scale);
        m_layoutGroup.Spacing = scale * m_defaultSpacing;
        m_layoutGroup.Recalculate();
    }

    protected override void OnAwake()
    {
        m_defaultSpacing = m_layoutGroup.Spacing;
        foreach (var counter in Node.FindAllBelow<IMenuCounterWidget>(inactive: true))
            m_subscriptions.Add(counter.IsCounterActiveReactiveProperty.Skip(1).Subscribe(_ => UpdateItemsScale()));
    }

    protected override void OnStart() => UpdateItemsScale();

    protected override void OnDestroyed() => m_subscriptions.Dispose();
}

/*
 * Gives the buttons of the result panel one press per showing: ShowWidget attaches the handler,
 * and OnClick or HideWidget, whichever comes first, takes it off. Subclasses supply only Press,
 * which closes the panel or restarts the level.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>A button that can be pressed once each time it is shown.</summary>
public abstract class ResultButtonWidget : UiAnimatedWidget
{
    [Wired] internal Button m_button = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // Removing first keeps a second ShowWidget, with no hide between, from attaching the
        // handler twice.
        m_button.Clicked -= OnClick;
        m_button.Clicked += OnClick;
    }

    public override void HideWidget(bool immediate = false)
    {
        m_button.Clicked -= OnClick;
        base.HideWidget(immediate);
    }

    protected abstract void Press();

    void OnClick()
    {
        // Detached before Press, so another click while the press takes effect does nothing.
        m_button.Clicked -= OnClick;
        Press();
    }
}

public sealed class ResultNextButtonWidget : ResultButtonWidget
{
    [Inject] UIManager UiManager { get; set; } = null!;

    protected override void Press() => UiManager.HidePanel<ResultPanel>();
}

public sealed class ResultRestartButtonWidget : ResultButtonWidget
{
    [Inject] ILevelResult LevelResult { get; set; } = null!;

    protected override void Press() => LevelResult.OnLevelRestart();
}

/*
 * Puts the data of a finished session on the result screen, one small widget for each piece. The
 * display widgets override ShowWidget: they let the base take the data first, then read Data and
 * write it to their wired nodes. The buttons share ResultButtonWidget, which listens for a single
 * click per show and leaves the action to Press.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Tells whether the level was won.</summary>
public sealed class ResultTitleWidget : UiAnimatedWidget<ResultTitleWidgetData>
{
    [Wired] internal Node m_winGroup = null!, m_loseGroup = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        m_winGroup.ActiveSelf = Data!.IsWin;
        m_loseGroup.ActiveSelf = !Data.IsWin;
    }
}

public sealed class ResultLevelWidget : UiAnimatedWidget<ResultLevelWidgetData>
{
    [Wired] internal Glyphora m_levelText = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        m_levelText.Text = Terms.Translate("Level N", Data!.LevelNumber);
    }
}

public sealed class TargetParameterWidget : UiAnimatedWidget<TargetParameterWidgetData>
{
    [Wired] internal Glyphora m_targetParameterText = null!;
    internal string m_targetParameterValueFormat = "{0:0.00} CpS";

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // The invariant culture keeps the decimal point in every language: 1.5 becomes "1.50 CpS".
        m_targetParameterText.Text = string.Format(CultureInfo.InvariantCulture, m_targetParameterValueFormat, Data!.TargetParameterValue);
    }
}

/// <summary>The player's place among others. The first has a crown.</summary>
public sealed class LeaderboardPositionWidget : UiAnimatedWidget<LeaderboardPositionData>
{
    [Wired] internal Node m_crown = null!;
    [Wired] internal Glyphora m_positionText = null!;
    /// <summary>
    /// Indexed by the position minus one, so the order of the entries matters.
    /// </summary>
    internal string[] m_ordinalFormats = ["{0}st!", "{0}nd", "{0}rd", "{0}th"];

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        var position = Data!.Position;
        m_crown.ActiveSelf = position == 1;
        // Place 2 takes entry 1 and reads "2nd". A position outside the list finds null, which
        // becomes an empty text instead of an exception.
        m_positionText.Text = string.Format(CultureInfo.InvariantCulture, m_ordinalFormats.ElementAtOrDefault(position - 1) ?? "", position);
    }
}

public sealed class Model3DWidget : UiAnimatedWidget<ModelData>
{
    [Wired] internal UI3DObject m_holder = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // Without a model from the holder there is nothing to activate or to put on a layer.
        if (m_holder.Setup(Data!.Model3d) is not { } model) return;
        model.ActiveSelf = true;
        Layers.SetLayerOnAll(model, m_holder.Node.Layer);
    }

    public override void HideWidget(bool immediate = false)
    {
        // Cleared before the base hides the widget, so the model doesn't wait for the end of a
        // hiding animation.
        m_holder.ClearModel();
        base.HideWidget(immediate);
    }
}

/// <summary>A button that can be pressed once each time it is shown.</summary>
public abstract class ResultButtonWidget : UiAnimatedWidget
{
    [Wired] internal Button m_button = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // Removing a handler that isn't there does nothing, so this keeps a single subscription
        // even if the widget is shown twice without being hidden.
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
        // Let go before Press runs, so that a second click, even one that comes during Press,
        // finds no handler until the next show.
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

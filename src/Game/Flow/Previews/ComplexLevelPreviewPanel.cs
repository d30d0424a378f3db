using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>Tells at its very beginning that a level has stages.</summary>
public sealed class ComplexLevelPreviewActivationElement(IGamePanelActivationElementsContainer container, UIManager uiManager) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 11;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger == ELevelPreviewTrigger.StartLevel && data.LevelData.GetCurrentLevelVariant() is { CurrentSubLevelIndex: 0 } variant && variant.IsComplexLevel();

    public override Task ShowElement(GamePanelActivationData data) => ShowPreviewPanel<ComplexLevelPreviewPanel>(uiManager, data);
}

public sealed class ComplexLevelPreviewPanel : BaseLevelPreviewPanel, IFlourish
{
    [Wired] internal ComplexLevelPreviewWidget m_complexLevelPreviewWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Data is { } data) Present(data).Forget();
    }

    public override void HidePanel(bool hideInstant)
    {
        m_complexLevelPreviewWidget.HideWidget();
        base.HidePanel(hideInstant);
    }

    public void Finish() => m_complexLevelPreviewWidget.OnSkipClick();

    async Task Present(BaseLevelPreviewPanelData data)
    {
        await m_complexLevelPreviewWidget.ShowWidget(data.LevelData, data.ShowTrigger);
        data.OnComplete?.Invoke();
        if (!IsDestroyed) InvokeHidePanel();
    }
}

sealed class ComplexLevelPreviewPanelTemplate : Template<ComplexLevelPreviewPanel>
{
    protected override Node Build(ComplexLevelPreviewPanel panel)
    {
        var skip = new Button { Transition = ControlTransition.None };
        var widget = panel.m_complexLevelPreviewWidget = new() { m_previewAnimation = new(), m_skipButton = skip };
        (panel.m_layerOrder, panel.m_defaultButton) = (Kit.PopupOrder, skip);
        return new("ComplexLevelPreviewPanel", rect: UiRect.Fill())
        {
            panel,
            new Node("Preview", rect: UiRect.Fill()) { widget, new TouchArea(), skip, new BackKey(skip), widget.m_previewAnimation.Build("play.stages") },
        };
    }
}

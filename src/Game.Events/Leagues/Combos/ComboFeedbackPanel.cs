/*
 * Listens for ComboChangedSignal from its awakening until it is destroyed, and spawns one pooled
 * praise for each rise that has phrases. The panel only places the praise and picks a random
 * phrase; ShowWidget then animates it. The template puts the panel one layer above
 * Kit.ScreenOrder.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Lies over all levels, and puts a word of praise over the cell that has made a combo long enough for one.</summary>
public sealed class ComboFeedbackPanel : UIPanelAnimated
{
    readonly CompositeDisposable m_subscriptions = [];

    [Inject] ComboDataProvider Provider { get; set; } = null!;
    [Inject] PoolManager Pools { get; set; } = null!;
    [Inject] VibrationController Vibration { get; set; } = null!;

    protected override void OnAwake() => SignalBus.Listen<ComboChangedSignal>(m_subscriptions, OnComboChanged);
    protected override void OnDestroyed() => m_subscriptions.Clear();

    void OnComboChanged(ComboChangedSignal signal)
    {
        var settings = Provider.GetComboFeedbackData();
        // An empty list of phrases stops here as a missing one does, so Random has at least one to
        // choose from.
        if (!signal.IsIncrease || !settings.IsEnabled || settings.GetPhrases(signal.ComboValue) is not { Count: > 0 } phrases) return;

        var praise = Pools.Spawn(Template.Of<ComboFeedbackTemplate>());
        praise.Node.SetParent(Node, keepWorldPlacement: false);
        // Without a cell, as in a debug combo, the praise takes the panel's own position.
        // ShowWidget moves on from here, so this comes first.
        praise.Node.Position = signal.CellController?.IndexTransform.Node.Position ?? Node.Position;
        praise.ShowWidget(phrases.Random(), signal.ComboValue);
        Vibration.PlayCustomVibration(HapticPreset.SoftImpact);
    }
}

sealed class ComboFeedbackPanelTemplate : Template<ComboFeedbackPanel>
{
    protected override Node Build(ComboFeedbackPanel panel)
    {
        panel.m_layerOrder = Kit.ScreenOrder + 1;
        return new("ComboFeedbackPanel", rect: UiRect.Fill()) { panel };
    }
}

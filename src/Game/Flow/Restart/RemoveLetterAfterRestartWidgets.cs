/*
 * Warns that giving up a lost level hides letters, in two forms: a line of text for another popup,
 * and a panel with a looping demonstration. The text and the condition ask the same data provider
 * about the current level, and the condition also wants the revive cooldown completed. The
 * template builds the panel's nodes and wires in the factory that ShowPanel calls.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

/// <summary>A part of a popup about a lost level that is there only when giving up would hide its letters.</summary>
public sealed class RemoveLetterAfterRestartFailWidget : UiComponent
{
    [Inject] readonly RemoveLetterAfterRestartDataProvider m_provider = null!;

    /// <summary>
    /// The answer is taken when the component awakes and is not refreshed here if the current level
    /// changes later.
    /// </summary>
    protected override void OnAwake() => Node.ActiveSelf = m_provider.IsNeedRemoveCharactersOnLevel(LevelDataProvider.CurrentData);

    internal static Node Create()
    {
        var warning = Kit.Text("revive.letters_hidden", 38, FontWeight.SemiBold, Kit.Coral, UiRect.Box(100, 60)).OneLine();
        // The widget sits on the text's own node, so switching off its Node hides the warning
        // itself.
        warning.Add(new RemoveLetterAfterRestartFailWidget());
        return warning;
    }
}

/// <summary>Warns unless the player has lately turned down one offer after another.</summary>
public sealed class RemoveAllCharactersReviveWithTimerCondition(GameModel gameModel, ReviveRemoteConfig remoteConfig, RemoveLetterAfterRestartDataProvider provider)
    : LoseProgressPopupCondition
{
    /// <summary>
    /// The cooldown is tested first; while it still runs, the provider is not asked.
    /// </summary>
    public override bool CheckPopupCanShowed() => ReviveWithTimerCondition.IsCooldownCompleted(gameModel, remoteConfig) && provider.IsNeedRemoveCharactersOnLevel(LevelDataProvider.CurrentData);
}

/// <summary>Shows how letters would go.</summary>
public sealed class RemoveLetterAfterRestartLoseProgressPanel : LoseProgressPopupPanel
{
    [Wired] internal Func<Sequence> m_demonstration = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // With -1 loops the sequence does not end by itself, so it carries the panel as its id for
        // OnDestroyed to find and kill it.
        m_demonstration().SetId(this).SetLoops(-1);
    }

    protected override string GetReviveAnalyticsPlacement() => m_revivePlacement;
    protected override void OnDestroyed() => Tweens.Kill(this);
}

sealed class RemoveLetterAfterRestartLoseProgressPanelTemplate : Template<RemoveLetterAfterRestartLoseProgressPanel>
{
    protected override Node Build(RemoveLetterAfterRestartLoseProgressPanel panel)
    {
        var word = new DemoWord("GONE", 4, 17, 8, 12);
        panel.m_demonstration = () =>
        {
            var sequence = new Sequence().AppendPause(0.8f);
            foreach (var cell in word.Cells) sequence.Append(cell.Children[0].ScaleTo(0, 0.2f).SetEase(TweenEase.InBack));
            sequence.AppendPause(1.2f);
            // With four cells the sequence lasts 0.8 + 4 × 0.2 + 1.2 = 2.8 s here. Each insert
            // starts at 2.6 and ends at 2.8, which leaves Duration unchanged, so the letters
            // return at once although they went one by one.
            foreach (var cell in word.Cells) sequence.Insert((float)sequence.Duration - 0.2f, cell.Children[0].ScaleTo(Vector3.One, 0.2f));
            return sequence;
        };
        return panel.Build(Kit.Badge("restart", Kit.Coral), Kit.Title("revive.sure"), word.Node, Kit.Message(out _, "revive.letters_hidden"));
    }
}

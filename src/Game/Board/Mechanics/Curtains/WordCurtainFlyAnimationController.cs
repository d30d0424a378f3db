using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

/// <summary>Flies keys and numbers to their curtains, and opens these. Without a layer to fly on, nothing moves and nobody is called back.</summary>
public sealed class WordCurtainFlyAnimationController
{
    public WordCurtainFlyAnimationWidget? View { get; private set; }

    public void SetView(WordCurtainFlyAnimationWidget? view) => View = view;

    public void DeInitialize() => View = null;

    /// <param name="endCallback">The keys have arrived.</param>
    /// <param name="focusCallback">The curtain begins to open.</param>
    /// <param name="unlockCallback">It has gone.</param>
    public void PlayCrystalUnlockAnimation(CrystalWordCurtainWidget curtain, CrystalWordKeyWidget key, Action endCallback, Action focusCallback, Action unlockCallback)
    {
        if (RaiseLayer() is not { } layer) return;
        var distance = Vector3.Distance(curtain.Node.Position, key.Node.Position);
        foreach (var (i, item) in key.KeyItems.Index())
        {
            item.Node.SetParent(layer.Node);
            item.SetAnimationParameters(layer.Node.InverseTransformPoint(curtain.GetLockedPosition(i, key.KeyItems.Count)), distance);
        }
        new Sequence(curtain).Append(key.PlayUnlockKeyAnimation(Land)).OnComplete(endCallback);

        void Land()
        {
            curtain.Unlock(1);
            if (!curtain.IsUnlocked) return;
            curtain.MoveTo(layer);
            curtain.PlayUnlockAnimation(unlockCallback);
            focusCallback();
        }
    }

    /// <summary>Both callbacks come when the curtain begins to open.</summary>
    public void PlayNumericUnlockAnimation(CellController cell, NumericWordCurtainWidget curtain, Action focusCallback, Action unlockCallback)
    {
        if (RaiseLayer() is not { } layer) return;
        curtain.PlayUnlockIndexAnimation(layer, cell, () =>
        {
            if (!curtain.IsUnlocked) return;
            curtain.MoveTo(layer);
            curtain.PlayUnlockAnimation(null);
            focusCallback();
            unlockCallback();
        });
    }

    UiRect? RaiseLayer()
    {
        View?.Node.MoveLast();
        return View?.TargetTransform;
    }
}

/// <summary>The layer of flights. It lies among the rows of the board, and so scrolls with them.</summary>
public sealed class WordCurtainFlyAnimationWidget : UiComponent, IGamePanelElement
{
    [Inject] readonly WordCurtainFlyAnimationController m_animationController = null!;

    public UiRect TargetTransform => Rect;

    public void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel) => m_animationController.SetView(this);

    /// <summary>The screen of the next level may be there already.</summary>
    public void DeInitializeGamePanelElement()
    {
        if (m_animationController.View == this) m_animationController.SetView(null);
    }

    public void ShowElement() { }
    public void HideElement() { }

    protected override void OnAwake() => m_animationController.SetView(this);
    protected override void OnDestroyed() => DeInitializeGamePanelElement();

    internal static Node Create() => new("Flights", tag: ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Box(0, 0, anchor: Anchor.Top)) { new WordCurtainFlyAnimationWidget() };
}

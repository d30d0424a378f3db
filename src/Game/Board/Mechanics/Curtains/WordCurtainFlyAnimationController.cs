using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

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

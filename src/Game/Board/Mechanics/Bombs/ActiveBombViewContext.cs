/*
 * Adds a counter, an outline and warning colours to the look of a waiting bomb. SaveDefaultStates
 * has to run while the parts still have their resting look, because the resets go back to what it
 * recorded. A warning sets its colours through SetAlertState, and EndAlert settles the sizes and
 * then either keeps those colours or returns to the recorded ones.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>The look with the counter.</summary>
public sealed class ActiveBombViewContext : InactiveBombViewContext
{
    /// <summary>On the body.</summary>
    public required CanvasGroup AlarmGroup { get; init; }
    public required Graphic InnerCircleOutlineSource { get; init; }
    public required Glyphora CounterSource { get; init; }

    public override void SaveDefaultStates()
    {
        base.SaveDefaultStates();
        Save(InnerCircleOutlineSource, CounterSource);
        SaveShown(CounterSource.Node, true);
    }

    public override void ResetStatesToDefault()
    {
        base.ResetStatesToDefault();
        // The group is not among the parts saved above, so its alpha is set by hand.
        AlarmGroup.Alpha = 1;
    }

    /// <summary>
    /// The invariant culture keeps the number's format independent of the device's language.
    /// </summary>
    public void SetCounter(int count) => CounterSource.SetText(count.ToString(CultureInfo.InvariantCulture));

    /// <summary>The colours of a bomb that warns.</summary>
    public void SetAlertState(BombAlertAnimationSettings settings)
    {
        InnerCircleOutlineSource.Color = settings.InnerOutlineColorParameters.Color;
        InnerCircleSource.Color = settings.InnerCircleColorParameters.Color;
        CounterSource.Color = settings.CounterColorParameters.Color;
    }

    public void ResetAlertState()
    {
        TryResetState(InnerCircleOutlineSource);
        TryResetState(InnerCircleSource);
        TryResetState(CounterSource);
    }

    /// <summary>Brings what a pulse has left swollen to rest.</summary>
    public void EndAlert(BombAlertAnimationSettings settings, bool resetState)
    {
        // Every part that pulses has a scale of its own, so each must be put back; one left out
        // would stay swollen.
        AlarmShadowSource.Node.LocalScale = settings.AlarmShadowScaleParameters.DefaultScale;
        AlarmRoot.Node.LocalScale = settings.AlarmRootScaleParameters.DefaultScale;
        InnerCircleSource.Node.LocalScale = settings.InnerCircleScaleParameters.DefaultScale;
        InnerCircleOutlineSource.Node.LocalScale = settings.InnerOutlineScaleParameters.DefaultScale;
        CounterSource.Node.LocalScale = settings.CounterScaleParameters.DefaultScale;
        // A bomb that still warns keeps its alarm colours at rest; otherwise the recorded ones
        // return.
        if (resetState) ResetAlertState();
        else SetAlertState(settings);
    }
}

/*
 * Two states of a lives view share an empty context, and the timed one alone has work to do: it
 * activates its wired activity on entering and deactivates it on leaving. The countable state adds
 * nothing to the base state, so switching to it only ends the timed activity.
 */
using Zarnock.Engine;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

public sealed class EnergyViewStatesContext : ViewContext;

/// <summary>Switches a view of the lives between their number and an endless time.</summary>
public sealed class EnergyViewStatesController : BaseViewStateController<EnergyViewStatesContext>
{
    readonly EnergyViewStatesContext m_context = new();

    protected override EnergyViewStatesContext Context => m_context;
}

public sealed class EnergyViewCountableState : ViewState<EnergyViewStatesContext>;

public sealed class EnergyViewTimedState : ViewState<EnergyViewStatesContext>
{
    [Wired] internal ActivitySource m_timedActivity = null!;

    public override void Enter(EnergyViewStatesContext context)
    {
        base.Enter(context);
        m_timedActivity.Activate();
    }

    public override void Exit()
    {
        base.Exit();
        m_timedActivity.Deactivate();
    }
}

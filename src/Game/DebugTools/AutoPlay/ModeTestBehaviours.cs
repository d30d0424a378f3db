/*
 * Chooses how a level plays itself. The factory looks a mode up in LevelModes and invokes its
 * AutoPlay with the container, and a behaviour supplies the test that starts its mode. An endless
 * level whose provider names another mode hands the whole queue to that mode's behaviour.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;

namespace Zarnock.Game.DebugTools;

public sealed class LevelModeTestBehaviourFactory(Container container)
{
    /// <summary>Null for a mode that can't play itself.</summary>
    public ILevelModeTestBehaviour? CreateTestBehaviour(ELevelMode levelMode) => container.Resolve<LevelModes>()[levelMode].AutoPlay?.Invoke(container);
}

/// <summary>Each level of the campaign is played in its own way.</summary>
public sealed class EndlessModeTestBehaviour(EndlessModeProvider modeProvider, LevelModeTestBehaviourFactory behaviourFactory) : BaseLevelModeTestBehaviour
{
    public override BaseAutoTest[] FillQueue()
    {
        // Endless and None go straight to the base queue, as does a mode for which the factory
        // returns null.
        if (modeProvider.GetEndlessMode() is var mode and not (ELevelMode.Endless or ELevelMode.None)
            && behaviourFactory.CreateTestBehaviour(mode) is BaseLevelModeTestBehaviour other)
        {
            // Data has to be handed over before the other behaviour fills its queue.
            other.Initialize(Data);
            return other.FillQueue();
        }
        return base.FillQueue();
    }

    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartEndlessModeAutoTest>();
}

public sealed class MonthlyEventModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartMonthlyEventLevelAutoTest>();
}

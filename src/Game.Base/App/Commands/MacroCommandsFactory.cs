/*
 * Picks a group by its MacroCommandType and leaves the making of it to that group's own factory.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Makes the kind of group that is asked for.</summary>
public abstract class MacroCommandsFactory : Factory<MacroCommandType, MacroCommand>;

sealed class CustomMacroCommandsFactory(SequenceCommand.Factory sequences, ParallelCommand.Factory parallels) : MacroCommandsFactory
{
    /// <summary>
    /// An enum variable can hold a number without a name, such as 2, and that throws here.
    /// </summary>
    public override MacroCommand Create(MacroCommandType commandType) => commandType switch
    {
        MacroCommandType.Sequence => sequences.Create(),
        MacroCommandType.Parallel => parallels.Create(),
        _ => throw new ArgumentOutOfRangeException(nameof(commandType), commandType, null),
    };
}

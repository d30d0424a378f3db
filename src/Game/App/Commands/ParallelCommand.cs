/*
 * Starts the added commands one after another without waiting, all under one token, and succeeds
 * once all have ended with true; a false from one does not stop the others.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Commands that run side by side. All of them must succeed.</summary>
public sealed class ParallelCommand : MacroCommand
{
    readonly List<AbstractCommand> m_commands = [];

    public override void Add(AbstractCommand command) => m_commands.Add(command);

    protected override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        try
        {
            var results = await Task.WhenAll(m_commands.ConvertAll(command => command.Execute(token)));
            // With no commands the array is empty, and the answer is true.
            return results.All(result => result);
        }
        catch (Exception e)
        {
            Log.Write(new(LogSeverity.Error, $"Error on execute command: {e}. Parallel command failed.", e));
            return false;
        }
    }

    public sealed class Factory : Factory<ParallelCommand>;
}

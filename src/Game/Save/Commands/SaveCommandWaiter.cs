/*
 * Runs the configured save command at startup unless its id is already among the processed ones. A
 * missing config, a disabled command or a failed one still lets the waiter report success.
 */
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Carries out a command that came with the remote settings, once.</summary>
sealed class SaveCommandWaiter(SaveCommandConfig config, SaveCommandStorageModel storage) : AbstractWaiter
{
    public override int Order => -65;

    public override Task<bool> Execute(CancellationToken token)
    {
        if (config is not { IsEnableSaveCommand: true, CommandData: { } command }) return Task.FromResult(true);
        if (storage.Data.ProcessedCommands.Contains(command.Id))
        {
            Log.Warning($"[SaveCommandExecutor] Команда с Id ({command.Id}) уже была обработана, обработка команды отменена!");
            return Task.FromResult(true);
        }
        try
        {
            if (SaveCommandExecutor.Execute(command))
            {
                // Recorded only after Execute returned true, so a command that was refused or
                // threw is tried again the next time this waiter runs.
                storage.Data.ProcessedCommands.Add(command.Id);
                storage.Save();
            }
        }
        catch (Exception e)
        {
            // A command that makes no sense changes nothing.
            Log.Exception(e);
        }
        return Task.FromResult(true);
    }
}

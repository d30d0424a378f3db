/*
 * Passes the menu on to the commands in the settings. Each of them adds its own entries, so
 * running one goes to that command and not to this source. While observed, it listens to the
 * settings and to each command, and reports a change in either as its own.
 */
namespace Halvane;

/// <summary>Stands for <see cref="GlyphoraSettings.Commands"/>.</summary>
[TypeDescription("The project's commands, from Project Settings → Halvane → Glyphora")]
public sealed partial class ProjectCommands : TextCommandSource
{
    [NonSerialized] ReferenceBinding<TextCommandSource>? boundCommands;

    public override void AddEntries(in TextCommandContext context, TextMenuEntries entries)
    {
        foreach (var command in GlyphoraSettings.Commands) command.AddEntries(in context, entries);
    }

    public override void RunEntry(in TextCommandContext context, int variant) =>
        throw new InvalidOperationException("ProjectCommands contributes the entries of the project's commands; each runs its own.");

    protected override void ObserveNested(bool observe)
    {
        boundCommands ??= new(command => command.NestedChanged += RaiseNestedChanged, command => command.NestedChanged -= RaiseNestedChanged);
        if (observe)
        {
            boundCommands.Reconcile(GlyphoraSettings.Commands);
            GlyphoraSettings.Changed += OnSettingsChanged;
        }
        else
        {
            GlyphoraSettings.Changed -= OnSettingsChanged;
            boundCommands.Clear();
        }
    }

    void OnSettingsChanged(in StateChange change)
    {
        // Other settings change through the same event and must not rebuild the menu.
        if (!GlyphoraSettings.Affects(in change, GlyphoraSettings.Members.Commands)) return;
        // The binding exists by now, as ObserveNested creates it before subscribing. It is updated
        // before the event is raised, so that listeners find the new commands already observed.
        boundCommands!.Reconcile(GlyphoraSettings.Commands);
        RaiseNestedChanged();
    }
}

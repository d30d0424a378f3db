/*
 * Holds the project-wide choices for the selection's menu, handles, web search and commands. The
 * static properties read from the settings in force or else from the defaults, and hand writes
 * only to the settings in force. A changed field is published through PublishChange, while the
 * command list takes its own way through ValidateCommands and ApplyCommandsChange, because its
 * entries are also listened to.
 */
using Zarnock.Engine.Scenes;

namespace Halvane;

// What a selection is shown and worked with, in texts that don't say it themselves.
partial class GlyphoraSettings
{
    [StateField(nameof(PublishChange))] TextMenuPresentation androidMenu = TextMenuPresentation.CanvasMenu;
    [StateField(nameof(PublishChange))] TextMenuPresentation iOSMenu = TextMenuPresentation.CanvasMenu;
    [StateField(nameof(PublishChange))] ITemplate<TextContextMenu>? contextMenuTemplate = Template.Of<ListMenuTemplate>();
    [StateField(nameof(PublishChange))] ITemplate<GlyphoraSelectionHandles>? selectionHandlesTemplate = Template.Of<DropHandlesTemplate>();
    [StateField(nameof(PublishChange))] string searchHost = "";

    /// <summary>
    /// These four are only the starting value: OnBecameInstance turns a null list into an empty
    /// one, not into these. Without settings, Commands gives a new empty list at each call, so what
    /// is added there is lost.
    /// </summary>
    [StateList(
        nameof(ApplyCommandsChange), Name = "CommandState", Validator = nameof(ValidateCommands), IsPublic = false, Owned = true, AllowNullItems = false,
        AllowDuplicateReferences = false)]
    TypedList<TextCommandSource> commands = [new CutCommand(), new CopyCommand(), new PasteCommand(), new SelectAllCommand()];

    /// <summary>
    /// Ties TellOfCommand to the Changed event of the listed commands. The constructor creates it,
    /// OnBecameInstance fills it and OnResignedInstance clears it.
    /// </summary>
    [NonSerialized] readonly ReferenceBinding<TextCommandSource> boundCommands;

    public static TextMenuPresentation AndroidMenu { get => Current.androidMenu; set => InstanceSilent?.SetAndroidMenuState(value); }
    public static TextMenuPresentation IOSMenu { get => Current.iOSMenu; set => InstanceSilent?.SetIOSMenuState(value); }

    public static ITemplate<TextContextMenu>? ContextMenuTemplate
    {
        get => Current.contextMenuTemplate;
        set => InstanceSilent?.SetContextMenuTemplateState(value);
    }

    public static ITemplate<GlyphoraSelectionHandles>? SelectionHandlesTemplate
    {
        get => Current.selectionHandlesTemplate;
        set => InstanceSilent?.SetSelectionHandlesTemplateState(value);
    }

    /// <summary>Where a <see cref="SearchWebCommand"/> without an address of its own searches. While it is empty, such a command isn't offered.</summary>
    public static string SearchHost { get => Current.searchHost; set => InstanceSilent?.SetSearchHostState(value); }

    /// <summary>What <see cref="ProjectCommands"/> stands for, in the order of the menu.</summary>
    public static StateList<TextCommandSource> Commands => (InstanceSilent ?? new() { commands = [] }).CommandState;

    void ApplyCommandsChange()
    {
        // Settings not in force neither subscribe nor publish; OnBecameInstance catches up with
        // the list when they take over.
        if (!IsInstance) return;
        // Comes before publishing, so that the subscriptions already fit the new list when
        // listeners react.
        boundCommands.Reconcile(commands);
        Publish(Members.Commands);
    }

    static void ValidateCommands(in StateListMutation<TextCommandSource> mutation)
    {
        // ProjectCommands stands for this very list, so as an entry it would lead back to itself.
        for (var i = 0; i < mutation.Count; i++)
            if (mutation[i] is ProjectCommands)
                throw new InvalidOperationException("The project's commands cannot contain Project Commands; list the commands themselves.");
    }

    /// <summary>
    /// Needs no IsInstance check, since commands are bound only while these settings are in force.
    /// A change within a command is told as a change of the list.
    /// </summary>
    void TellOfCommand(IStateChangeSource source, in StateChange change) => Publish(Members.Commands);
}

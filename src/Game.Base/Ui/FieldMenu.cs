using Halvane;
using Zarnock.Game.App;

namespace Zarnock.Game.Ui;

/// <summary>What a right click on a text or a field opens: in the player's language, on the kit's paper. A finger's handles have the kit's colour too.</summary>
static class FieldMenu
{
    public static void Initialize()
    {
        GlyphoraSettings.ContextMenuTemplate = new ListMenuTemplate
        {
            Font = Kit.Font(FontWeight.Regular), Paper = Kit.CardColor, Ink = Kit.Ink, Highlight = Kit.Sky,
        };
        GlyphoraSettings.SelectionHandlesTemplate = new DropHandlesTemplate { Color = Kit.Teal };
        GlyphoraSettings.Commands.ReplaceAll(
            [new UndoCommand(), new RedoCommand(), new CutCommand(), new CopyCommand(), new PasteCommand(), new SelectAllCommand()]);
        Terms.Changed.Add(Translate);
        Translate();
    }

    static void Translate()
    {
        foreach (var command in GlyphoraSettings.Commands.OfType<TextCommand>())
            if (TermOf(command) is { } term) command.CustomTitle = new FixedCommandTitle(Terms.Translate(term));
    }

    static string? TermOf(TextCommand command) => command switch
    {
        UndoCommand => "field.undo",
        RedoCommand => "field.redo",
        CutCommand => "field.cut",
        CopyCommand => "field.copy",
        PasteCommand => "field.paste",
        SelectAllCommand => "field.select_all",
        _ => null,
    };
}

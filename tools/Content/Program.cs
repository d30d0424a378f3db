/*
 * Chooses a command by the first argument and by how many follow it, and hands its result back as
 * the exit code. The arms are tried from the top, and what fits none of them, such as no arguments
 * or a missing path, ends in Usage.
 */
using Zarnock.Tools.Content;

// Bakes the content that people edit into what the game reads, or lists the unfinished marks.
return args switch
{
    ["unfinished", ..] => UnfinishedMarks.List(),
    ["look", var pack, var folder] => Inspection.Run(pack, folder),
    ["levels", var source, .. var numbers] => LevelTable.Show(source, numbers),
    ["masks", var source, .. var options] => LevelTable.WriteMasks(source, anew: options is ["anew"]),
    ["reflected", var file] => ReflectedMembers.Write(file),
    ["licences", var list, var texts, var file] => Licences.Write(list, texts, file),
    ["bake", var source, var pack, .. var fontFolders] => new Bakery(source, pack, fontFolders).Run() ? 0 : 1,
    _ => Usage(),
};

static int Usage()
{
    Console.WriteLine("""
        content bake SOURCE PACK [FONTS …]   bakes what changed; the build calls this
        content look PACK FOLDER             writes each atlas as a picture and tells how loud the sounds are
        content levels SOURCE [NUMBER …]     shows the campaign's levels with the work that each takes, and how a player solves some
        content masks SOURCE [anew]          chooses masks for new sayings, or for all, and writes them down
        content reflected FILE               writes down what machine code must keep for those who look it up by name; the native build calls this
        content licences LIST TEXTS FILE     writes down the licences of what a packed game brings along; ./pack calls this
        content unfinished                   lists what is marked [Unfinished] in the code
        """);
    // Differs from the 1 of a failed bake, so that a calling script can tell a wrongly written
    // command from content with mistakes.
    return 2;
}

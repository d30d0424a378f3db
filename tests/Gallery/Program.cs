/*
 * Reads the arguments into options and then hands over to one of four jobs, whose result is the
 * exit code. The command year returns from inside the loop; otherwise menus goes before read, and
 * without either the gallery runs.
 */
using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Gallery;

var options = new Options();
List<int>? levels = null;
var reads = false;
for (var i = 0; i < args.Length; i++)
{
    switch (args[i])
    {
        case "year": return YearSheet.Save(args.ElementAtOrDefault(i + 1) ?? "year.png", args.ElementAtOrDefault(i + 2));
        case "menus": levels = []; break;
        case "read": reads = true; break;
        // Numbers count as levels only after the word menus; before it, a number is taken as the
        // template's name.
        case var number when levels is not null && int.TryParse(number, CultureInfo.InvariantCulture, out var level): levels.Add(level); break;
        case "--out" when i + 1 < args.Length: options.Out = args[++i]; break;
        // The increment skips the value. If it can't be read, no later case fits and the usage is
        // printed.
        case "--size" when i + 1 < args.Length && TryReadSize(args[++i], out var size): options.Size = size; break;
        case "--language" when i + 1 < args.Length && Enum.TryParse<SystemLanguage>(args[++i], out var language): options.Language = language; break;
        case "--list": options.ListsNames = true; break;
        case var name when !name.StartsWith('-') && options.Name is null: options.Name = name; break;
        default:
            Console.Error.WriteLine("Usage: Gallery [TEMPLATE] [--out PICTURE.png] [--size 1080x2332] [--language German] [--list], "
                + "or Gallery year [PICTURE.png [20|60|120|events]], or Gallery menus [LEVEL ...] with the options above");
            return 2;
    }
}
if (levels is not null) return YearSheet.SaveMenus(options.Out ?? "menus.png", levels is [] ? [20, 60, 120] : [.. levels], options);
if (reads) return Gallery.Read(options);
Log.Written += Log.ToConsole;
return Gallery.Run(options);

static bool TryReadSize(string text, out Vector2Int size)
{
    size = default;
    if (text.Split('x') is not [var width, var height]) return false;
    if (!int.TryParse(width, CultureInfo.InvariantCulture, out var x) || !int.TryParse(height, CultureInfo.InvariantCulture, out var y)) return false;
    size = new(x, y);
    // Each side must be 1 to 8192: "1080x2332" passes, "1080x0" fails.
    return x is > 0 and <= 8192 && y is > 0 and <= 8192;
}

using System.Reflection;
using System.Text.RegularExpressions;
using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>
/// Settings as JSON. The file is named after the class that it fills; where there are several for one class, a dot and the name of each
/// follow: "FlyItemLogic.Coins.json".
/// </summary>
sealed partial class SettingsBaker() : Baker("settings", "*.json")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) =>
        files.Select(file => Single("settings", file, () => File.ReadAllBytes(file)));

    /// <summary>Reads each file as the game will: the class may have changed since, and the pictures that it names must be there.</summary>
    public override void Check(IReadOnlyList<string> files)
    {
        if (files.Count == 0) return;
        string[] assemblies = ["Engine", "Halvane", "Glyphora", "Game.Base", "Game", "Game.Events"];
        var types = assemblies.Select(Assembly.Load).SelectMany(assembly => assembly.GetTypes()).Where(type => type.IsClass)
            .ToLookup(type => type.Name);
        foreach (var file in files)
        {
            var name = Path.GetFileName(file).Split('.')[0];
            var type = types[name].FirstOrDefault() ?? throw new ContentMistake(file, 1, $"No class is called \"{name}\".");
            Read(type, file);
        }
    }

    public static T Read<T>(string file) => (T)Read(typeof(T), file);

    static object Read(Type type, string file)
    {
        try
        {
            return SettingsReader.Read(type, File.ReadAllBytes(file), file);
        }
        catch (InvalidDataException e)
        {
            var place = Place().Match(e.Message);
            throw new ContentMistake(file, place.Success ? int.Parse(place.Groups[1].Value) : 1, e.Message[place.Length..]);
        }
    }

    [GeneratedRegex(@"^.*?\((\d+)\): ")]
    private static partial Regex Place();
}

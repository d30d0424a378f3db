using System.Reflection;
using Halvane;
using MemoryPack;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Player;

/// <summary>
/// Goes once through everything that the game reaches by reflection. A native build may lack the code for it, and would tell only when a
/// player gets there.
/// </summary>
static class Reflected
{
    /// <summary>What fails, each with its reason.</summary>
    public static List<string> FindFaults(PlayedGame game, out int count)
    {
        var classes = GameTypes.Of<object>().ToLookup(type => type.Name);
        (string Name, Action Try)[] trials =
        [
            .. from model in game.Container.ResolveAll<DataModel>()
               select (model.GetType().Name, new Action(() => Store(model.Persistence.GetType()))),
            .. from type in GameTypes.Of<RemoteConfig>()
               from field in Samples.FieldsOf(type)
               where field.IsDefined(typeof(RemoteField))
               select ($"{type.Name}.{field.Name}", new Action(() => ReadAsJson(field.FieldType))),
            .. from type in GameTypes.Of<object>()
               where type.GetMembers().Any(member => member.IsDefined(typeof(JsonPropertyAttribute)))
               select (type.Name, new Action(() => ReadAsJson(type))),
            .. from entry in AssetCatalog.Entries
               where entry.Kind == "settings"
               from type in classes[Path.GetFileName(entry.File).Split('.')[0]].Take(1)
               select (entry.File, new Action(() => SettingsReader.Read(type, File.ReadAllBytes(entry.FilePath), entry.File))),
            .. from type in GameTypes.Of<ITemplate>()
               where type.GetConstructor([]) is not null
               select (type.Name, new Action(() => ((ITemplate)Activator.CreateInstance(type)!).Create())),
            .. from type in (Type[])[.. typeof(IStateObject).Assembly.GetTypes(), .. typeof(GlyphoraFont).Assembly.GetTypes(), .. GameTypes.Of<IStateObject>()]
               where type is { IsAbstract: false, IsGenericTypeDefinition: false } && type.IsAssignableTo(typeof(IStateObject))
               // A native build keeps none for a class that is named, and never made.
               where type.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) is not []
               select (type.Name, new Action(() => _ = ((IStateObject)Activator.CreateInstance(type, nonPublic: true)!).PropertyAccessors)),
            ("Profile", () => _ = ProfCapture.FromJson(new ProfCapture().ToJson()).ToChromeTrace()),
        ];
        count = trials.Length;
        var faults = new List<string>();
        foreach (var (name, trial) in trials)
        {
            try
            {
                trial();
            }
            catch (Exception e)
            {
                faults.Add($"{name}: {e.GetBaseException().Message}");
            }
        }
        return faults;
    }

    /// <summary>A full record comes back from the text of a transfer, and from its file, as it was.</summary>
    static void Store(Type type)
    {
        var sample = Samples.Of(type) ?? Activator.CreateInstance(type)!;
        var text = JsonConvert.SerializeObject(sample, SaveJson.Settings);
        Compare(text, JsonConvert.DeserializeObject(text, type, SaveJson.Settings));
        if (!type.IsDefined(typeof(MemoryPackableAttribute))) return;
        var writeAndRead = typeof(Reflected).GetMethod(nameof(WriteAndRead), BindingFlags.Static | BindingFlags.NonPublic)!;
        Compare(text, writeAndRead.MakeGenericMethod(type).Invoke(null, [sample]));
    }

    static T WriteAndRead<T>(T record) where T : class, new() => BinaryRecords.Read<T>(BinaryRecords.Write(record));

    static void ReadAsJson(Type type)
    {
        try
        {
            JsonConvert.DeserializeObject(JsonConvert.SerializeObject(Samples.Of(type), RemoteField.JsonSettings), type, RemoteField.JsonSettings);
        }
        catch (Exception e) when (e.GetBaseException() is FormatException)
        {
            // It was read, and the class has rightly found that a sample is no date.
        }
    }

    static void Compare(string written, object? read)
    {
        var found = JObject.Parse(JsonConvert.SerializeObject(read, SaveJson.Settings));
        // A map may have gained what its constructor puts in.
        foreach (var token in JObject.Parse(written).Descendants().Where(token => token is JValue or JArray))
            if (found.SelectToken(token.Path) is var other && !JToken.DeepEquals(token, other))
                throw new InvalidDataException($"{token.Path} was {token}, and came back as {other}");
    }
}

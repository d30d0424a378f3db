using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>
/// How levels are read and written. What is null or missing keeps its default. Levels that nobody could play are as bad as no JSON at all:
/// whoever reads some gets none of them.
/// </summary>
public static class LevelsJson
{
    static readonly JsonSerializerSettings s_settings = Settings(allowsSolved: false), s_lessonSettings = Settings(allowsSolved: true);

    /// <exception cref="JsonException">The text is something else.</exception>
    public static T Read<T>(string? text) where T : class => Read<T>(text, s_settings);

    /// <summary>Levels that are played one after another: at least one.</summary>
    /// <exception cref="JsonException">The text is something else.</exception>
    public static List<LevelVariant> ReadBundle(string text) => NotEmpty(Read<List<LevelVariant>>(text));

    /// <summary>The same for the guided start, where a level may just be read.</summary>
    /// <exception cref="JsonException">The text is something else.</exception>
    public static List<LevelVariant> ReadLessons(string text) => NotEmpty(Read<List<LevelVariant>>(text, s_lessonSettings));

    /// <exception cref="JsonException">There is nothing in the list.</exception>
    public static List<T> NotEmpty<T>(List<T> list) => list.Count > 0 ? list : throw new JsonSerializationException("The list is empty.");

    public static string Write(object levels) => JsonConvert.SerializeObject(levels, s_settings);

    static T Read<T>(string? text, JsonSerializerSettings settings) where T : class =>
        JsonConvert.DeserializeObject<T>(text ?? "", settings) ?? throw new JsonSerializationException("The text is empty.");

    static JsonSerializerSettings Settings(bool allowsSolved) => new() { NullValueHandling = NullValueHandling.Ignore, ContractResolver = new Inspector(allowsSolved) };

    /// <summary>Looks at each thing as soon as it is read.</summary>
    sealed class Inspector(bool allowsSolved) : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            if (type == typeof(LevelVariant)) contract.OnDeserializedCallbacks.Add((level, _) => Inspect((LevelVariant)level));
            if (type == typeof(LevelData)) contract.OnDeserializedCallbacks.Add((level, _) => NotEmpty(((LevelData)level).LevelVariant));
            return contract;
        }

        protected override JsonArrayContract CreateArrayContract(Type type)
        {
            var contract = base.CreateArrayContract(type);
            if (contract.CollectionItemType is { IsValueType: false })
                contract.OnDeserializedCallbacks.Add((list, _) =>
                {
                    foreach (var item in (IEnumerable)list)
                        if (item is null) throw new JsonSerializationException("A list has an item that is nothing.");
                });
            return contract;
        }

        protected override JsonPrimitiveContract CreatePrimitiveContract(Type type)
        {
            var contract = base.CreatePrimitiveContract(type);
            contract.Converter = OutsideNumbers.Of(type);
            return contract;
        }

        void Inspect(LevelVariant level)
        {
            if (level.SublevelList.Count == 0)
                foreach (var mask in level.AlternativeLevelTextEncrypted.Values.Append(level.DefaultMask)) Inspect(level, level.LevelTextOriginal, mask);
            foreach (var (texts, masks) in level.SublevelList.Select(stages => (stages.SublevelText.LevelTextOriginal, stages.SublevelText.LevelTextEncrypted)))
            {
                if (texts.Count == 0 || texts.Count != masks.Count) throw new JsonSerializationException($"The level \"{level.Id}\" lacks a stage.");
                foreach (var (text, mask) in texts.Zip(masks)) Inspect(level, text, mask);
            }
        }

        void Inspect(LevelVariant level, string text, string? mask)
        {
            if (LevelTrial.FindObstacle(level.KeyboardLanguage, text, mask ?? "", allowsSolved) is { } obstacle)
                throw new JsonSerializationException($"The level \"{level.Id}\" can't be played: {obstacle}.");
        }
    }
}

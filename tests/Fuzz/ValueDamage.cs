/*
 * Passes requests on and rewrites the JSON of two answers, the feature flags and the remote
 * values, while other paths go through untouched. DamageFile is a second way in, for the bytes of
 * a level file or an archive. Both end in Damage, which picks random places listed by Below and
 * swaps what stands there for something that is still valid JSON. All chance comes from the seed
 * or from the caller's Random, so the same seed and input give the same damage.
 */
using System.IO.Compression;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zarnock.Game.Save;

namespace Zarnock.Fuzz;

/// <summary>Damages remote values and feature flags one by one, so that each can still be read: numbers beyond all bounds, gaps, and things many times over.</summary>
sealed class ValueDamage(HttpMessageHandler server, int seed) : DelegatingHandler(server)
{
    /// <summary>
    /// Exclusive upper bound, so a repeated array has 2 to 49 items.
    /// </summary>
    const int MostCopies = 50;

    /// <summary>
    /// The last value does not fit an int, the two before it are an int's limits.
    /// </summary>
    static readonly long[] s_numbers = [0, 1, -1, 2, 7, 99, 1000, 65_536, 1_000_000, 50_000_000, int.MaxValue, int.MinValue, long.MaxValue];
    static readonly string[] s_texts = ["", "0", "{", "[]", "2147483647", "../x", "01/01/0001 00:00:00", "31/12/9999 23:59:59", "{0:D999999999}", "\0", "nothing"];

    int m_damaged;

    public int Damaged => m_damaged;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        var answer = await base.SendAsync(request, token);
        var isFlags = request.RequestUri!.AbsolutePath is "/features.json";
        if (!isFlags && request.RequestUri.AbsolutePath is not "/remote-values.json") return answer;
        var root = JsonNode.Parse(await answer.Content.ReadAsStringAsync(token))!.AsObject();
        // A new Random for each answer keeps its damage independent of how many requests came
        // before.
        var random = new Random(seed);
        // The keys are copied first because the loop assigns to the object it would otherwise be
        // walking.
        foreach (var key in (isFlags ? root["features"]!.AsObject() : root).Select(static value => value.Key).ToArray())
        {
            // The addresses of the levels stay: a player without levels has little to lose.
            if (key.Contains("level_loader") || key.Contains("levels_loader") || key == "growthbook_config_version") continue;
            // A flag keeps its value one level deeper, in its own object under defaultValue; a
            // remote value stands directly under its key.
            var (holder, name) = isFlags ? (root["features"]![key]!.AsObject(), "defaultValue") : (root, key);
            if (holder[name] is { } value) holder[name] = Damage(value, random);
            Interlocked.Increment(ref m_damaged);
        }
        answer.Content = new StringContent(root.ToJsonString());
        return answer;
    }

    /// <summary>The same for a file: one of levels, or an archive. Null for what holds no JSON.</summary>
    public static byte[]? DamageFile(byte[] content, Random random)
    {
        try
        {
            // ZIP archives begin with the bytes PK. Other content is text: plain JSON if it opens
            // with a brace or bracket, otherwise it is unpacked, changed and packed again so that
            // the reader still gets as far as the JSON.
            if (!content.AsSpan().StartsWith("PK"u8))
            {
                var text = Encoding.UTF8.GetString(content);
                return text.StartsWith('{') || text.StartsWith('[') ? Encoding.UTF8.GetBytes(Change(text))
                    : Encoding.UTF8.GetBytes(VelkLiteProcessor.EncryptCompress(Change(VelkLiteProcessor.DecryptCompress(text))));
            }
            // Filled by writing, since a stream built over the array could not grow with a longer
            // entry. The archive writes its changes back when disposed, so the bytes are taken
            // only after the block.
            var bytes = new MemoryStream();
            bytes.Write(content);
            using (var archive = new ZipArchive(bytes, ZipArchiveMode.Update, leaveOpen: true))
            {
                var files = archive.Entries.Where(static entry => entry.Name.EndsWith(".txt", StringComparison.Ordinal)).ToArray();
                // With no .txt entry the index 0 is out of range, and the catch below turns that
                // into null.
                using var file = files[random.Next(files.Length)].Open();
                var json = Change(new StreamReader(file).ReadToEnd());
                // Reading left the position at the end; cutting to zero brings it back to the
                // start and leaves no tail of longer old text.
                file.SetLength(0);
                file.Write(Encoding.UTF8.GetBytes(json));
            }
            return bytes.ToArray();
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidDataException or IndexOutOfRangeException)
        {
            return null;
        }

        string Change(string json) => Damage(JsonNode.Parse(json)!, random)?.ToJsonString() ?? "null";
    }

    static JsonNode? Damage(JsonNode value, Random random)
    {
        // The wrapper gives even the outermost value a holder, so it can be replaced like any
        // other. It takes a clone because a node can have only one parent.
        var root = new JsonObject { ["value"] = value.DeepClone() };
        for (var times = random.Next(1, 4); times > 0; times--)
        {
            // Listed anew for each of the one to three changes, since the last one may have added
            // or removed places.
            var all = Below(root).ToArray();
            var (holder, name, index) = all[random.Next(all.Length)];
            var old = holder is JsonArray list ? list[index] : holder[name];
            // The order of cases matters: a filled array is repeated or cut short, never nulled
            // itself. Three items repeated to seven become 0, 1, 2, 0, 1, 2, 0; a cut keeps at
            // most two of them. Other nodes become null one time in eight, and an object that
            // escapes this stays as it is.
            JsonNode? changed = old switch
            {
                JsonArray items when items.Count > 0 && random.Next(2) == 0 =>
                    new JsonArray([.. Enumerable.Range(0, random.Next(2, MostCopies)).Select(i => items[i % items.Count]?.DeepClone())]),
                JsonArray items when items.Count > 0 => new JsonArray([.. items.Take(random.Next(items.Count)).Select(static item => item?.DeepClone())]),
                _ when random.Next(8) == 0 => null,
                JsonValue number when number.GetValueKind() == JsonValueKind.Number => s_numbers[random.Next(s_numbers.Length)],
                JsonValue yes when yes.GetValueKind() is JsonValueKind.True or JsonValueKind.False => random.Next(2) == 0,
                JsonValue => s_texts[random.Next(s_texts.Length)],
                _ => old?.DeepClone(),
            };
            if (holder is JsonArray array) array[index] = changed;
            else holder[name] = changed;
        }
        // Cloned again to be free of the wrapper, so that the caller can hang it under another
        // parent.
        return root["value"]?.DeepClone();
    }

    /// <summary>
    /// Lists each place before those inside it: {"value":{"a":[5]}} gives value, a and item 0. A
    /// null has nothing below it but is still listed, so it can be chosen too.
    /// </summary>
    static IEnumerable<(JsonNode Holder, string Name, int Index)> Below(JsonNode node) => node switch
    {
        JsonObject members => members.SelectMany(member => Below(member.Value ?? new JsonObject()).Prepend((node, member.Key, 0))),
        JsonArray items => items.Index().SelectMany(item => Below(item.Item ?? new JsonObject()).Prepend((node, "", item.Index))),
        _ => [],
    };
}

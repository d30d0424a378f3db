using System.Text;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>
/// Scrambles the files of levels, so that nobody reads the solutions by accident. It protects nothing. Without a key, the game's own is
/// used.
/// </summary>
public static class VelkLiteProcessor
{
    const string Characters = "inkwellsandoldnumbers";

    /// <summary>The same for every desktop, or levels made on one would not open on another.</summary>
    const int Platform = 1;

    /// <summary>Changes the data in place. Doing it twice brings it back.</summary>
    public static byte[] Encode(byte[] data, byte[] key)
    {
        for (var i = 0; i < data.Length; i++) data[i] ^= key[i % key.Length];
        return data;
    }

    public static string Encrypt(string text, string key = "") => Encrypt(Encoding.UTF8.GetBytes(text), key);
    public static string Encrypt(byte[] data, string key = "") => Convert.ToBase64String(Encode(data, KeyBytes(key)));
    public static string EncryptCompress(string text, string key = "") => Encrypt(text.CompressToBase64(), key);

    /// <exception cref="FormatException">The text is no Base64.</exception>
    public static string Decrypt(string text, string key = "") => Decrypt(Convert.FromBase64String(text), key);

    public static string Decrypt(byte[] data, string key = "") => Encoding.UTF8.GetString(Encode(data, KeyBytes(key)));

    /// <summary>How bundles of levels are read.</summary>
    /// <exception cref="FormatException">The text is not scrambled like this, or with another key.</exception>
    /// <exception cref="InvalidDataException">What it holds is damaged.</exception>
    public static string DecryptCompress(string text, string key = "") => Decrypt(text, key).DecompressFromBase64();

    /// <summary>The same for two things that hold the same.</summary>
    public static string GetHashString(object value) => GetHash(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(value, SaveJson.Settings)));

    public static string GetHash(byte[] data) => Sha256.HexOf(data)[..32];

    public static string GetKey(VelkConfigContainer config)
    {
        if (config.MaxSdkKey == "") throw new InvalidOperationException("VelkConfigContainer.json has no key.");
        return Characters[Platform] + Decrypt(config.AdsKey, config.MaxSdkKey) + Characters[Platform + 1];
    }

    static byte[] KeyBytes(string key) => Encoding.UTF8.GetBytes(key != "" ? key : GetKey(GameSettings.Get<VelkConfigContainer>()));
}

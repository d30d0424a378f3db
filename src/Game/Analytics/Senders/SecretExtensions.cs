namespace Zarnock.Game.Analytics;

static class SecretExtensions
{
    /// <summary>Enough of a key to tell it from another, and too little to use it.</summary>
    public static string Masked(this string key) => key == "" ? "" : $"****{(key.Length >= 16 ? key[^4..] : "")}";
}

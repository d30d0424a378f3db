namespace Zarnock.Game.Services;

/// <summary>Hands out what is not shipped with the game, such as the keys to other services.</summary>
public interface ISecretProvider
{
    /// <summary>Never empty.</summary>
    /// <exception cref="SecretProviderException">It can't be had, for a known reason.</exception>
    Task<string> GetSecretStringAsync(string secretName, CancellationToken token = default);

    Task<T> GetSecretJsonAsync<T>(string secretName, CancellationToken token = default);
}

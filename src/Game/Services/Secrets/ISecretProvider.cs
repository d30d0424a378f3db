using System.Net;

namespace Zarnock.Game.Services;

/// <summary>Hands out what is not shipped with the game, such as the keys to other services.</summary>
public interface ISecretProvider
{
    /// <summary>Never empty.</summary>
    /// <exception cref="SecretProviderException">It can't be had, for a known reason.</exception>
    Task<string> GetSecretStringAsync(string secretName, CancellationToken token = default);

    Task<T> GetSecretJsonAsync<T>(string secretName, CancellationToken token = default);
}

public enum SecretErrorCode
{
    Unknown = 0,
    NoInternet = 1,
    Timeout = 2,
    InvalidCredentials = 3,
    AccessDenied = 4,
    NotFound = 5,
    EmptyValue = 6,
}

public class SecretProviderException(string message, SecretErrorCode code, string? secretName = null, Exception? inner = null) : Exception(message, inner)
{
    public SecretErrorCode Code => code;
    public string? SecretName => secretName;

    /// <summary>Asking again later may help.</summary>
    public bool IsTransient => code is SecretErrorCode.Unknown or SecretErrorCode.NoInternet or SecretErrorCode.Timeout;

    /// <summary>What the service answered, if it did.</summary>
    public HttpStatusCode? HttpStatusCode { get; init; }

    public string ToLogHeader() => $"code={Code}, transient={IsTransient}, http={HttpStatusCode?.ToString() ?? "<null>"}";
}

public sealed class SecretNotFoundException(string secretName, Exception? inner = null)
    : SecretProviderException($"Secret '{secretName}' not found", SecretErrorCode.NotFound, secretName, inner);

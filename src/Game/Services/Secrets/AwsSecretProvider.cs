/*
 * Reads secrets as text or as JSON from a remote secrets manager and turns its errors into the
 * game's own exceptions. The JSON method builds on the text method, so both share one cache and
 * the same failures. A text request goes through the cache, then a connection check, then the
 * client.
 */
using System.Net;
using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Asks the secrets manager, once for each secret: what was read is kept while the game runs, in memory only.</summary>
public sealed class AwsSecretProvider(SecretsConfig config, ISecretsManagerClient client) : ISecretProvider
{
    readonly Dictionary<string, string> m_secretCache = [];

    public async Task<string> GetSecretStringAsync(string secretName, CancellationToken token = default)
    {
        if (string.IsNullOrWhiteSpace(secretName)) throw new ArgumentException("Secret name is null or empty", nameof(secretName));
        // Looked up before the connection check, so a secret already read can be had offline.
        if (m_secretCache.TryGetValue(secretName, out var known)) return known;
        if (!await NetworkExtension.CheckInternetConnectionAsync(token))
            throw new SecretProviderException("Can't retrieve AWS secrets: no internet connection", SecretErrorCode.NoInternet);
        try
        {
            // The throw comes before the assignment is carried out, so a null or empty value is
            // not cached and the next call asks again. The catch below lets this exception
            // through, as it takes only the client's own type.
            return m_secretCache[secretName] = await client.GetSecretValueAsync(config, secretName, "AWSCURRENT", token) is { Length: > 0 } secret
                ? secret
                : throw new SecretProviderException($"Secret '{secretName}' value is empty", SecretErrorCode.EmptyValue, secretName);
        }
        catch (SecretsManagerException e)
        {
            throw Translate(e, secretName);
        }
    }

    public async Task<T> GetSecretJsonAsync<T>(string secretName, CancellationToken token = default)
    {
        var secret = await GetSecretStringAsync(secretName, token);
        try
        {
            // The JSON text "null" gives no value and ends in the same exception below as
            // malformed text.
            if (JsonConvert.DeserializeObject<T>(secret) is { } value) return value;
        }
        catch (JsonException)
        {
            // It is not handed on: it may quote the secret.
        }
        throw new JsonSerializationException($"Couldn't deserialize the secret '{secretName}' to type {typeof(T).Name}");
    }

    /// <summary>
    /// The first match wins, so the error kind counts before the HTTP status: a missing secret is
    /// reported as not found even if the status is 403. A 403 with the kind Other becomes
    /// AccessDenied, and what matches nothing becomes Unknown, which counts as transient.
    /// </summary>
    static SecretProviderException Translate(SecretsManagerException e, string name) => e switch
    {
        { Error: SecretsManagerError.ResourceNotFound } => new SecretNotFoundException(name, e),
        { Error: SecretsManagerError.DecryptionFailure } => new SecretProviderException("AWS Credentials invalid: please contact tech service team",
            SecretErrorCode.InvalidCredentials, name),
        { Status: HttpStatusCode.Unauthorized or HttpStatusCode.Forbidden } =>
            new("Access denied to AWS Secrets Manager", SecretErrorCode.AccessDenied, name, e) { HttpStatusCode = e.Status },
        _ => new("AWS Secrets Manager error", SecretErrorCode.Unknown, name, e) { HttpStatusCode = e.Status },
    };
}

public sealed class SecretsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<SecretsConfig>();
        Container.Bind<ISecretProvider, AwsSecretProvider>();
    }
}

using System.Security.Cryptography;

namespace Whale.Frame;

/// <summary>
/// Hashes passwords, each with its own salt. The hash is slow to compute, so that passwords can't be guessed from a stolen file.
/// </summary>
static class Password
{
    /// <summary>In bytes.</summary>
    const int SaltSize = 16;

    /// <summary>In bytes, without the salt.</summary>
    const int HashSize = 32;

    /// <summary>How often the hash function is applied. Passwords that are already stored can't be checked with another value.</summary>
    const int Rounds = 210_000;

    /// <summary>Returns the salt, followed by the hash.</summary>
    public static byte[] Hash(string password) => Hash(password, RandomNumberGenerator.GetBytes(SaltSize));

    /// <summary>Returns whether <paramref name="hash"/> is the result of <see cref="Hash(string)"/> for this password.</summary>
    public static bool Fits(string password, byte[] hash)
    {
        var salt = hash[..SaltSize];
        return CryptographicOperations.FixedTimeEquals(Hash(password, salt), hash);
    }

    static byte[] Hash(string password, byte[] salt) =>
        [.. salt, .. Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA512, HashSize)];
}

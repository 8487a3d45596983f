using System.Security.Cryptography;

namespace Whale.Frame;

/// <summary>
/// Hashes passwords, each with its own salt. The hash is slow to compute, so that passwords can't be guessed from a stolen file.
/// </summary>
static class Password
{
    const int SaltSize = 16, HashSize = 32, Rounds = 210_000;

    public static byte[] Hash(string password) => Hash(password, RandomNumberGenerator.GetBytes(SaltSize));

    public static bool Fits(string password, byte[] hash) =>
        CryptographicOperations.FixedTimeEquals(Hash(password, hash[..SaltSize]), hash);

    static byte[] Hash(string password, byte[] salt) =>
        [.. salt, .. Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA512, HashSize)];
}

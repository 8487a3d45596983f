using System.Security.Cryptography;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// Stores passwords and login sessions in an encrypted file. The key is in the desktop's keyring, or in a second file if that isn't
/// possible.
/// </summary>
sealed class SecretFile(string path, Keyring? keyring, Log log) : ISettingsFile
{
    /// <summary>In bytes.</summary>
    const int KeySize = 32;

    // The encrypted file begins with a nonce and a tag. The nonce is a random number that makes each encryption different. The tag proves
    // that nobody has changed the file.
    static readonly int NonceSize = AesGcm.NonceByteSizes.MaxSize;
    static readonly int TagSize = AesGcm.TagByteSizes.MaxSize;

    readonly MemorySettings values = new();

    /// <summary>Null until a key has been read or created.</summary>
    byte[]? key;

    public bool IsMissing => !File.Exists(path);
    string KeyPath => path + ".key";

    /// <summary>Returns all secrets. There is nothing to compact, because each save writes the whole file.</summary>
    public Dictionary<string, string> ReadAndCompact()
    {
        try
        {
            // A new key is first written to a file, which is deleted when the keyring has stored the key. So while this file exists, its
            // key is the latest one, even if the keyring contains an older key.
            var storedKey = File.Exists(KeyPath) ? ReadKeyFile() : keyring?.Read(path);
            key = storedKey?.Length == KeySize ? storedKey : null;
            if (File.Exists(path))
            {
                var text = Decrypt(File.ReadAllBytes(path));
                values.Write(Json.Read<Dictionary<string, string?>>(text) ?? []);
            }
        }
        catch (Exception error) when (error is CryptographicException or IOException or UnauthorizedAccessException)
        {
            log.Error($"[SecretFile] The saved sign-in can't be read: {error.Message}");
        }
        MoveKeyToKeyring();
        return values.ReadAndCompact();
    }

    public bool Write(IReadOnlyDictionary<string, string?> changes)
    {
        values.Write(changes);
        try
        {
            var text = Json.Write(values.ReadAndCompact());
            AtomicFile.Write(path, Encrypt(text), isPrivate: true);
            return true;
        }
        catch (Exception error) when (error is CryptographicException or IOException or UnauthorizedAccessException)
        {
            log.Error($"[SecretFile] The sign-in can't be saved: {error.Message}");
            return false;
        }
    }

    // ---- Encryption ----

    byte[] Encrypt(string text)
    {
        var plainText = Encoding.UTF8.GetBytes(text);
        var content = new byte[NonceSize + TagSize + plainText.Length];
        var nonce = content.AsSpan(0, NonceSize);
        var tag = content.AsSpan(NonceSize, TagSize);
        var cipherText = content.AsSpan(NonceSize + TagSize);

        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(key ?? CreateKey(), TagSize);
        cipher.Encrypt(nonce, plainText, cipherText, tag);
        return content;
    }

    string Decrypt(ReadOnlySpan<byte> content)
    {
        if (content.Length < NonceSize + TagSize) throw new CryptographicException("The file is too short.");
        if (key == null) throw new CryptographicException("The key is missing.");
        var nonce = content[..NonceSize];
        var tag = content.Slice(NonceSize, TagSize);
        var cipherText = content[(NonceSize + TagSize)..];

        var plainText = new byte[cipherText.Length];
        using var cipher = new AesGcm(key, TagSize);
        cipher.Decrypt(nonce, cipherText, tag, plainText);
        return Encoding.UTF8.GetString(plainText);
    }

    // ---- The key ----

    byte[] CreateKey()
    {
        var newKey = RandomNumberGenerator.GetBytes(KeySize);
        WriteKeyFile(newKey);
        // If the file couldn't be written, this line isn't reached. Secrets that are encrypted with an unsaved key would be lost.
        key = newKey;
        MoveKeyToKeyring();
        return newKey;
    }

    // On Windows, the key's file is encrypted too. On Linux, only its owner can open it.

    void WriteKeyFile(byte[] newKey)
    {
        var content = newKey;
        if (OperatingSystem.IsWindows()) content = ProtectedData.Protect(newKey, null, DataProtectionScope.CurrentUser);
        AtomicFile.Write(KeyPath, content, isPrivate: true);
    }

    byte[] ReadKeyFile()
    {
        var content = File.ReadAllBytes(KeyPath);
        if (OperatingSystem.IsWindows()) return ProtectedData.Unprotect(content, null, DataProtectionScope.CurrentUser);
        return content;
    }

    /// <summary>
    /// Moves the key from its file into the keyring, on a background thread. The file is deleted only after the keyring has returned the
    /// same key.
    /// </summary>
    void MoveKeyToKeyring()
    {
        var movedKey = key;
        if (keyring == null || movedKey == null || !File.Exists(KeyPath)) return;
        var moving = Task.Run(() =>
        {
            keyring.Store(path, movedKey);
            var returnedKey = keyring.Read(path);
            var isStored = returnedKey != null && returnedKey.AsSpan().SequenceEqual(movedKey);
            if (isStored) File.Delete(KeyPath);
        });
        log.Watch(moving); // logs its exception
    }
}

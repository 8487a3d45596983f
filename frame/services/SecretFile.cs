using System.Security.Cryptography;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// Settings for passwords and sign-ins, in an encrypted file. Its random key is in the desktop's keyring; where there is none that opens
/// by itself, it lies beside the file, and only its owner may read it. Windows seals it for them.
/// </summary>
sealed class SecretFile(string path, Keyring? keyring, Log log) : ISettingsFile
{
    const int KeySize = 32;

    static readonly int NonceSize = AesGcm.NonceByteSizes.MaxSize;
    static readonly int TagSize = AesGcm.TagByteSizes.MaxSize;

    readonly MemorySettings values = new();
    byte[]? key;

    string KeyPath => path + ".key";

    public Dictionary<string, string> ReadAndCompact()
    {
        try
        {
            key = File.Exists(KeyPath) ? ReadKey() : keyring?.Read(path);
            if (key?.Length != KeySize) key = null;
            if (File.Exists(path)) values.Write(Json.Read<Dictionary<string, string?>>(Decrypt(File.ReadAllBytes(path))) ?? []);
        }
        catch (Exception error) when (error is CryptographicException or IOException or UnauthorizedAccessException)
        {
            log.Error($"[SecretFile] The saved sign-in can't be read: {error.Message}");
        }
        MoveKey();
        return values.ReadAndCompact();
    }

    public bool Write(IReadOnlyDictionary<string, string?> changes)
    {
        values.Write(changes);
        try
        {
            AtomicFile.Write(path, Encrypt(Json.Write(values.ReadAndCompact())), isPrivate: true);
            return true;
        }
        catch (Exception error) when (error is CryptographicException or IOException or UnauthorizedAccessException)
        {
            log.Error($"[SecretFile] The sign-in can't be saved: {error.Message}");
            return false;
        }
    }

    byte[] Encrypt(string text)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var sealedText = new byte[NonceSize + TagSize + plain.Length];
        var nonce = sealedText.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(key ??= MakeKey(), TagSize);
        cipher.Encrypt(nonce, plain, sealedText.AsSpan(NonceSize + TagSize), sealedText.AsSpan(NonceSize, TagSize));
        return sealedText;
    }

    string Decrypt(ReadOnlySpan<byte> sealedText)
    {
        if (sealedText.Length < NonceSize + TagSize) throw new CryptographicException("The file is too short.");
        var plain = new byte[sealedText.Length - NonceSize - TagSize];
        using var cipher = new AesGcm(key ?? throw new CryptographicException("The key is missing."), TagSize);
        cipher.Decrypt(sealedText[..NonceSize], sealedText[(NonceSize + TagSize)..], sealedText.Slice(NonceSize, TagSize), plain);
        return Encoding.UTF8.GetString(plain);
    }

    byte[] MakeKey()
    {
        key = RandomNumberGenerator.GetBytes(KeySize);
        AtomicFile.Write(KeyPath, OperatingSystem.IsWindows() ? ProtectedData.Protect(key, null, DataProtectionScope.CurrentUser) : key, isPrivate: true);
        MoveKey();
        return key;
    }

    byte[] ReadKey()
    {
        var stored = File.ReadAllBytes(KeyPath);
        return OperatingSystem.IsWindows() ? ProtectedData.Unprotect(stored, null, DataProtectionScope.CurrentUser) : stored;
    }

    /// <summary>
    /// The key leaves its file once the keyring has it. A keyring that has another one was locked when this one was made, and may be so
    /// again: then the key stays.
    /// </summary>
    void MoveKey()
    {
        if (keyring == null || !File.Exists(KeyPath) || key is not { } moved) return;
        log.Watch(Task.Run(() =>
        {
            keyring.Store(path, moved);
            if (keyring.Read(path) is { } stored && stored.AsSpan().SequenceEqual(moved)) File.Delete(KeyPath);
        }));
    }
}

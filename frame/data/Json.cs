using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Whale.Frame;

/// <summary>The JSON format of all saved and uploaded data. Each JSON property has the name of its C# field by default.</summary>
static class Json
{
    static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        // Writes Chinese characters as they are, not as \u sequences.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new StringConverter(), new IntConverter(), new BoolConverter() },
    };

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, Options);

    /// <summary>Returns null if the text is empty or doesn't fit the type.</summary>
    public static T? Read<T>(string text) where T : class
    {
        if (text == "") return null;
        try
        {
            return JsonSerializer.Deserialize<T>(text, Options);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Reads null as an empty string, because some servers send null.</summary>
    sealed class StringConverter : JsonConverter<string>
    {
        public override bool HandleNull => true;
        public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString() ?? "";
        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }

    /// <summary>Reads null as 0, and a number in quotes as a number. Any other text in quotes is 0.</summary>
    sealed class IntConverter : JsonConverter<int>
    {
        public override bool HandleNull => true;

        public override int Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
        {
            JsonTokenType.Null => 0,
            JsonTokenType.String => int.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out var number) ? number : 0,
            _ => reader.GetInt32(),
        };

        public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
    }

    /// <summary>Reads true and 1 as true, and false and 0 as false, with or without quotes.</summary>
    sealed class BoolConverter : JsonConverter<bool>
    {
        public override bool Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var valueWithoutQuotes = Encoding.UTF8.GetString(reader.ValueSpan);
            return valueWithoutQuotes switch
            {
                "true" or "1" => true,
                "false" or "0" => false,
                _ => throw new JsonException(),
            };
        }

        public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
    }
}

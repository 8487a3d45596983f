using System.Text.Json;

namespace Whale.Tests.App;

public class LicenceTests
{
    [Fact]
    public void Every_packaged_library_is_listed_in_the_licences()
    {
        var licences = File.ReadAllText(Path.GetFullPath("../../../../app/licences/licences.txt", AppContext.BaseDirectory));
        using var app = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "App.deps.json")));
        var libraries = app.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(library => library.Value.GetProperty("type").GetString() == "package" && !library.Name.Contains(".NativeAssets."));
        Assert.All(libraries, library => Assert.Contains(library.Name.Split('/')[0], licences));
    }
}

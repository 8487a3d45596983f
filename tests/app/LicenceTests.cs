using System.Text.Json;

namespace Whale.Tests.App;

public class LicenceTests
{
    [Fact]
    public void Every_packaged_library_is_listed_in_the_licences()
    {
        var licences = File.ReadAllText(Path.GetFullPath("../../../../app/licences/licences.txt", AppContext.BaseDirectory));
        using var dependencies = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "App.deps.json")));
        var libraries = dependencies.RootElement.GetProperty("libraries").EnumerateObject();
        var packages = libraries.Where(library => library.Value.GetProperty("type").GetString() == "package");

        // The native part of a package has the licence of the package.
        var licensedPackages = packages.Where(package => !package.Name.Contains(".NativeAssets."));
        Assert.All(licensedPackages, package =>
        {
            var name = package.Name.Split('/')[0]; // The version follows after the slash.
            Assert.Contains(name, licences);
        });
    }
}

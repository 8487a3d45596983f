using System.Text.Json;

namespace Whale.Tests.App;

public class LicenceTests
{
    [Fact]
    public void Every_packaged_library_is_listed_in_the_licences()
    {
        var licencesFile = Path.GetFullPath("../../../../app/licences/licences.txt", AppContext.BaseDirectory);
        var licences = File.ReadAllText(licencesFile);
        Assert.All(PackagesOfApp(), package => Assert.Contains(package, licences));
    }

    /// <summary>Returns the names of all NuGet packages that the app uses. The build lists them in a JSON file.</summary>
    static List<string> PackagesOfApp()
    {
        var dependenciesFile = Path.Combine(AppContext.BaseDirectory, "App.deps.json");
        using var dependencies = JsonDocument.Parse(File.ReadAllText(dependenciesFile));
        var packages = new List<string>();
        foreach (var library in dependencies.RootElement.GetProperty("libraries").EnumerateObject())
        {
            var isPackage = library.Value.GetProperty("type").GetString() == "package";
            if (!isPackage) continue; // one of our own projects

            // The native part of a package has the licence of the package.
            var isNativePart = library.Name.Contains(".NativeAssets.");
            if (isNativePart) continue;

            var name = library.Name.Split('/')[0]; // The version follows after the slash.
            packages.Add(name);
        }
        return packages;
    }
}

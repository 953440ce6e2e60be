/*
 * Settings come from variables and from settings/services.txt in the package, and the tests check
 * which one wins, where the values arrive and which are refused. Read turns a line of text into
 * the lookup that Installation.Read asks, so the tests set no real variable. Reading refuses bad
 * values with a FormatException; Apply then hands the good ones to static places such as
 * Deployment.Current.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using Engine;
using KZ;
using Player;
using Services;
using Xunit;

namespace Tests.player;

public sealed class InstallationTests
{
    [Fact]
    public void A_variable_comes_before_the_setting_and_both_reach_the_game()
    {
        using var content = new TemporaryContent();
        content["settings/services.txt"] = """
            UpdateService = https://a.example/|https://b.example/up/
            OperatorService = https://operator.example
            OperatorAppId = 5
            StoreSchemes = shop, bazaar
            Samples = 4
            """;
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package, Display = Display.OffScreen });
        var installation = Read("VELTRA_OPERATOR_APP_ID=6 VELTRA_ALLOW_PLAIN_HTTP=true");
        installation.Apply();
        var expected = new Deployment
        {
            UpdateService = "https://a.example/|https://b.example/up/",
            OperatorService = "https://operator.example",
            OperatorAppId = 6,
        };
        // The variable's 6 beats the file's 5, while the two addresses, which no variable names
        // here, come from the file.
        Assert.Equal(expected, Deployment.Current);
        Assert.Equal(["bazaar", "market", "shop"], Application.LinkSchemes.Order());
        Assert.Equal(4, Quality.Samples);
        Assert.True(Http.AllowPlain && !installation.NeedsServices);
        // An empty variable still hides the setting: the file has both addresses, yet the services
        // count as needed.
        Assert.True(Read("VELTRA_UPDATE_SERVICE= VELTRA_OPERATOR_SERVICE=").NeedsServices);
    }

    /// <summary>
    /// Each reason is a part of the message. In the first case only the second address after the
    /// '|' is quoted, because it alone lacks the last '/'. In the third the address is good, but
    /// the other service is absent.
    /// </summary>
    [Theory]
    [InlineData("VELTRA_UPDATE_SERVICE=https://a.example/|https://b.example", "ends in '/', found \"https://b.example\"")]
    [InlineData("VELTRA_UPDATE_SERVICE=https://a.example/Up/", "lower case")]
    [InlineData("VELTRA_UPDATE_SERVICE=https://a.example/", "set both")]
    [InlineData("VELTRA_OPERATOR_SERVICE=/etc/operator", "VELTRA_OPERATOR_SERVICE: expected an address")]
    [InlineData("VELTRA_UPDATE_CERTIFICATE=missing.pem", "missing.pem")]
    [InlineData("VELTRA_OPERATOR_APP_ID=4x", "a whole number")]
    [InlineData("VELTRA_ALLOW_PLAIN_HTTP=maybe", "true or false")]
    [InlineData("VELTRA_STORE_SCHEMES=shop://", "\"shop://\"")]
    [InlineData("VELTRA_DEVELOPMENT_SERVER=tcp://dev.example:70", "a host with or without a port")]
    [InlineData("VELTRA_HOTFIX_ADDRESS=ftp://a.example/android", "ends in '/'")]
    [InlineData("VELTRA_SAMPLES=3", "VELTRA_SAMPLES: expected 1, 2, 4 or 8")]
    public void A_bad_value_is_refused_with_its_reason(string variables, string reason)
    {
        using var game = new TestGame();
        Assert.Contains(reason, Assert.Throws<FormatException>(() => Read(variables)).Message);
    }

    [Fact]
    public void The_local_services_are_trusted_in_a_scene_without_a_start_screen()
    {
        using var game = new TestGame();
        using var services = LocalServices.Start(game.Folder);
        new Installation().With(services).Apply();
        using var certificate = X509Certificate2.CreateFromPem(services.CertificatePem);
        // The chain error is what .NET reports when a certificate's chain can't be validated, so
        // the answer depends on the certificate that With and Apply have passed on.
        Assert.True(Certificates.Accepts(certificate, SslPolicyErrors.RemoteCertificateChainErrors));
    }

    /// <summary>
    /// Four zeros would ask for no tap at all, and 7,2,7 has three counts instead of four.
    /// </summary>
    [Theory]
    [InlineData("9,9,9,9")]
    [InlineData("0,0,0,0")]
    [InlineData("7,2,7")]
    [InlineData("7,-2,7,7")]
    public void A_bad_access_code_is_refused_but_not_told(string code)
    {
        using var game = new TestGame();
        string message = Assert.Throws<FormatException>(() => Read($"VELTRA_WHITE_LIST_CODE={code}")).Message;
        Assert.Contains("VELTRA_WHITE_LIST_CODE: expected four tap counts", message);
        Assert.DoesNotContain(code, message);
    }

    static Installation Read(string variables)
    {
        // Spaces part the pairs, so a value can't hold one. Only the first '=' splits: "NAME="
        // gives an empty string, while a name that isn't listed gives null. A name given twice
        // throws.
        var values = variables.Split(' ').Select(pair => pair.Split('=', 2)).ToDictionary(pair => pair[0], pair => pair[1]);
        return Installation.Read(values.GetValueOrDefault);
    }
}

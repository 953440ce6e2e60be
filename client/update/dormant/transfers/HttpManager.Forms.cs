using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Net;
using System.Net.Http;
using System.Net.Http.Headers;
using System.Text;
using System.Threading;
using Engine;

namespace Veltra.Framework;

public sealed partial class HttpManager
{
    const int BufferSize = 65_536;
    const int LongestPost = 60_000;

    static readonly Encoding encoding = new UTF8Encoding(false);

    /// <summary>A file as a field of a form.</summary>
    public sealed class FileParameter(byte[] file, string? fileName = null, string? contentType = null)
    {
        public byte[] File { get; set; } = file;
        public string? FileName { get; set; } = fileName;
        public string? ContentType { get; set; } = contentType;
    }

    /// <summary>Blocks until the server has answered. Returns the text of the answer, which is empty when the request fails.</summary>
    public string UploadFile(string url, string fileName, byte[] data, List<(string, object)> paramList)
    {
        var fields = paramList.ToDictionary(pair => pair.Item1, pair => pair.Item2);
        fields.Add("file", new FileParameter(data, fileName, "application/octet-stream"));
        fields.Add("filename", fileName);
        fields.Add("fileformat", "bytes");
        fields.Add("path", "config");
        try
        {
            using var response = MultipartFormDataPost(url, fields);
            using var body = response.Content.ReadAsStream();
            var isPacked = response.Content.Headers.ContentEncoding.Any(name => name.Contains("gzip", StringComparison.OrdinalIgnoreCase));
            using var reader = new StreamReader(isPacked ? new GZipStream(body, CompressionMode.Decompress) : body, encoding);
            var text = reader.ReadToEnd();
            if (response.StatusCode != HttpStatusCode.OK) Console.WriteLine("upload file error ");
            return text;
        }
        catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException)
        {
            return "";
        }
    }

    public HttpResponseMessage MultipartFormDataPost(string postUrl, Dictionary<string, object> postParameters)
    {
        var boundary = $"----------{Guid.NewGuid():N}";
        var type = "multipart/form-data; charset=utf-8; boundary=" + boundary;
        return PostForm(postUrl, type, GetMultipartFormData(postParameters, boundary));
    }

    /// <exception cref="FormatException">A field's or file's name has a line break.</exception>
    public byte[] GetMultipartFormData(Dictionary<string, object> postParameters, string boundary)
    {
        using var body = new MemoryStream();
        foreach (var (key, value) in postParameters)
        {
            if (body.Length > 0) Write("\r\n");
            Write($"--{boundary}\r\nContent-Disposition: form-data; name={Quoted(key)}");
            if (value is FileParameter file)
            {
                Write($"; filename={Quoted(file.FileName ?? key)}\r\n");
                Write($"Content-Type: {OneLine(file.ContentType ?? "application/octet-stream")}\r\n\r\n");
                body.Write(file.File);
            }
            else
            {
                Write($"\r\n\r\n{value}");
            }
        }
        Write($"\r\n--{boundary}--\r\n");
        return body.ToArray();

        void Write(string text) => body.Write(encoding.GetBytes(text));
    }

    /// <summary>Blocks until the server has answered. Throws when it can't be reached, and for a status of 400 or more.</summary>
    public HttpResponseMessage PostForm(string postUrl, string contentType, byte[] formData)
    {
        using var stop = new CancellationTokenSource(LongestPost);
        using var request = new HttpRequestMessage(HttpMethod.Post, postUrl) { Content = new ByteArrayContent(formData) };
        request.Content.Headers.ContentType = MediaTypeHeaderValue.Parse(contentType);
        return StreamingGet.RequireSuccess(Http.Client.Send(request, stop.Token));
    }

    // Browsers write quotes in this way too.
    static string Quoted(string name) => $"\"{OneLine(name).Replace("\"", "%22")}\"";

    static string OneLine(string text) =>
        text.AsSpan().ContainsAny('\r', '\n') ? throw new FormatException("A name in a form can't have a line break") : text;
}

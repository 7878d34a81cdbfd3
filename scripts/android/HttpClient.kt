package network

import android.content.Context
import com.facebook.react.modules.network.OkHttpClientFactory
import com.facebook.react.modules.network.OkHttpClientProvider
import java.io.File
import okhttp3.Interceptor
import okhttp3.RequestBody
import okhttp3.Response
import okio.BufferedSink

/**
 * Makes the client for all requests of the app, pictures included. It has no cache on disk, where tokens and identity
 * pictures would stay unencrypted after a logout.
 */
fun setUpHttpClient(context: Context) {
  File(context.cacheDir, "http-cache").deleteRecursively() // earlier versions of the app had one
  OkHttpClientProvider.setOkHttpClientFactory(
    OkHttpClientFactory { OkHttpClientProvider.createClientBuilder().addInterceptor(WithOneShotBody).build() }
  )
}

/**
 * By itself, OkHttp repeats a request when the connection breaks, even if the server has already received it: an order
 * would be placed twice. It never repeats one whose body can be sent only once.
 */
private object WithOneShotBody : Interceptor {
  override fun intercept(chain: Interceptor.Chain): Response {
    val request = chain.request()
    val body = request.body ?: return chain.proceed(request)
    return chain.proceed(request.newBuilder().method(request.method, OneShotBody(body)).build())
  }
}

private class OneShotBody(private val body: RequestBody) : RequestBody() {
  override fun contentType() = body.contentType()

  override fun contentLength() = body.contentLength()

  override fun writeTo(sink: BufferedSink) = body.writeTo(sink)

  override fun isOneShot() = true
}
